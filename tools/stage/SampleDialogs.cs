using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Opens any dialog by its name. Some dialogs are empty until their caller, a server or the settings fill them; these get sample content.
/// </summary>
static class SampleDialogs
{
    public static void Show(Run run, string name)
    {
        SetSampleAddresses();
        var paths = run.Get<Templates>().Paths;
        string? dialogPath = paths.FirstOrDefault(path => path.EndsWith($"/{name}", StringComparison.OrdinalIgnoreCase));
        if (dialogPath == null) throw new FormatException($"There is no dialog '{name}'. There are: {string.Join(", ", paths.Order())}");
        switch (MainContainer.PopupManager.ShowDialog<BasePopup>(dialogPath))
        {
            case PurchaseFeedback feedback: feedback.Config(PurchaseFeedback.Failure, LocalizationTerms.General.Purchase.Failed); break;
            case PurchaseNoticePopup notice:
                notice.Config(LocalizationTerms.General.Utils.Bomb, "bomb", "x3", LocalizationTerms.General.Utils.Bomb, coinCount: 1300);
                break;
            case LogToUser log: log.Init(LocalizationTerms.General.Advertise.Error, showConfirmButton: true, null); break;
            case ErrorPopup error:
                error.SetConfig(LocalizationTerms.General.Error.InternetConnection, LocalizationTerms.General.Utils.Error,
                    LocalizationTerms.General.Utils.Confirm);
                break;
            case AddressPopup address: address.Address = "https://wemble.example/"; break;
            case YesNoPopup question:
                question.SetConfig(LocalizationTerms.Fixed.Account.SignOutQuestion, whenYes: null, whenNo: null, whenClosed: null,
                    isYesButtonDangerous: true, YesNoMessageType.Info, LocalizationTerms.Fixed.Answer.Continue,
                    LocalizationTerms.Fixed.Answer.Cancel, LocalizationTerms.Fixed.Account.SignOutShortTitle);
                break;
        }
    }

    /// <summary>Fills in sample addresses, because the game leaves out buttons that have no address.</summary>
    public static void SetSampleAddresses()
    {
        ServerAddresses.Current.GiftCodes = "http://server.example/";
        const string Page = "https://wemble.example/";
        var addresses = MetaSettingData.Current;
        addresses.SupportEmail = "help@wemble.example";
        addresses.AboutWembleInstagramLink = Page;
        addresses.TelegramLink = Page;
        addresses.FacebookLink = Page;
        addresses.LinkedinLink = Page;
        addresses.TavrinInstagramLink = Page;
        addresses.SecondOtherGameStoreLink = Page;
        addresses.FirstOtherGameStoreLink = Page;
        OtherGamesDataRepository.Current.OtherGamesInfos = [new("pinwheel-neutral", LocalizationTerms.General.Utils.Pinwheel, Page)];
    }
}
