using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Dialogs that say what their caller tells them, or what a server or the makers' addresses give them, filled to be looked at.</summary>
static class SampleDialogs
{
    static PopupManager Popups => MainContainer.PopupManager;

    public static void Show(Run run, string name)
    {
        GiveAddresses();
        var paths = run.Get<Templates>().Paths;
        string found = paths.FirstOrDefault(path => path.EndsWith($"/{name}", StringComparison.OrdinalIgnoreCase))
            ?? throw new FormatException($"There is no dialog '{name}'. There are: {string.Join(", ", paths.Order())}");
        switch (Popups.ShowDialog<BasePopup>(found))
        {
            case PurchaseFeedback feedback: feedback.Config(PurchaseFeedback.Failure, LocalizationTerms.General.Purchase.Failed); break;
            case PurchaseNoticePopup notice: notice.Config(LocalizationTerms.General.Utils.Bomb, "bomb", "x3", LocalizationTerms.General.Popup.LevelStart.Booster.BombTutorialTitle, 1300); break;
            case LogToUser log: log.Init(LocalizationTerms.General.Advertise.Error, showConfirmButton: true, null); break;
            case ErrorPopup error: error.SetConfig(LocalizationTerms.General.Error.InternetConnection, LocalizationTerms.General.Utils.Error, LocalizationTerms.General.Utils.Confirm); break;
            case AddressPopup address: address.Address = "https://wemble.example/"; break;
            case YesNoPopup question:
                question.SetConfig(LocalizationTerms.Fixed.Account.SignOutQuestion, null, null, null, isYesButtonDangerous: true, YesNoMessageType.Info,
                    LocalizationTerms.Fixed.Answer.Continue, LocalizationTerms.Fixed.Answer.Cancel, LocalizationTerms.Fixed.Account.SignOutShortTitle);
                break;
        }
    }

    public static void GiveAddresses()
    {
        ServerAddresses.Current.GiftCodes = "http://server.example/";
        var addresses = MetaSettingData.Current;
        (addresses.SupportEmail, addresses.AboutWembleInstagramLink) = ("help@wemble.example", "https://wemble.example/");
        addresses.TavrinInstagramLink = addresses.LinkedinLink = addresses.FacebookLink = addresses.TelegramLink = "https://wemble.example/";
        addresses.FirstOtherGameStoreLink = addresses.SecondOtherGameStoreLink = "https://wemble.example/";
        OtherGamesDataRepository.Current.OtherGamesInfos = [new("pinwheel-neutral", LocalizationTerms.General.Utils.Pinwheel, "https://wemble.example/")];
    }
}
