using Wemble.Host;

namespace Wemble.Ui;

/// <summary>The dialogs of this folder, by their paths.</summary>
static class GeneralPopups
{
    public static void Register(Templates templates)
    {
        templates.Register(LoadingPopup.Path, o => o.Add(new LoadingPopup()));
        templates.Register(PurchaseFeedback.Path, o => o.Add(new PurchaseFeedback()));
        templates.Register(PurchaseNoticePopup.Path, o => o.Add(new PurchaseNoticePopup()));
        templates.Register(ErrorPopup.Path, o => o.Add(new ErrorPopup()));
        templates.Register(LogToUser.Path, o => o.Add(new LogToUser()));
        templates.Register(QuitGamePopup.Path, o => o.Add(new QuitGamePopup()));
        templates.Register(ComingSoonPopup.Path, o => o.Add(new ComingSoonPopup()));
        templates.Register(YesNoPopup.Path, o => o.Add(new YesNoPopup()));
    }
}
