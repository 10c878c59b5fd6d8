namespace Wemble.Ui;

/// <summary>Registers the dialogs that many features share.</summary>
static class GeneralPopups
{
    public static void Register(Templates templates)
    {
        templates.Register<LoadingPopup>(LoadingPopup.Path);
        templates.Register<PurchaseFeedback>(PurchaseFeedback.Path);
        templates.Register<PurchaseNoticePopup>(PurchaseNoticePopup.Path);
        templates.Register<ErrorPopup>(ErrorPopup.Path);
        templates.Register<LogToUser>(LogToUser.Path);
        templates.Register<AddressPopup>(AddressPopup.Path);
        templates.Register<QuitGamePopup>(QuitGamePopup.Path);
        templates.Register<ComingSoonPopup>(ComingSoonPopup.Path);
        templates.Register<OtherGamesPopup>(OtherGamesPopup.Path);
        templates.Register<RateUsPopup>(RateUsPopup.Path);
        templates.Register<YesNoPopup>(YesNoPopup.Path);
    }
}
