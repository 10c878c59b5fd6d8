using Wemble.Host;
using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>The dialogs that many features share, and the settings, by their paths.</summary>
static class GeneralPopups
{
    public static void Register(Templates templates)
    {
        templates.Register(LoadingPopup.Path, o => o.Add(new LoadingPopup()));
        templates.Register(PurchaseFeedback.Path, o => o.Add(new PurchaseFeedback()));
        templates.Register(PurchaseNoticePopup.Path, o => o.Add(new PurchaseNoticePopup()));
        templates.Register(ErrorPopup.Path, o => o.Add(new ErrorPopup()));
        templates.Register(LogToUser.Path, o => o.Add(new LogToUser()));
        templates.Register(AddressPopup.Path, o => o.Add(new AddressPopup()));
        templates.Register(QuitGamePopup.Path, o => o.Add(new QuitGamePopup()));
        templates.Register(ComingSoonPopup.Path, o => o.Add(new ComingSoonPopup()));
        templates.Register(CatProfilePopup.Path, o => o.Add(new CatProfilePopup()));
        templates.Register(NotEnoughStarPopup.Path, o => o.Add(new NotEnoughStarPopup()));
        templates.Register(InfoHotStreakPopup.Path, o => o.Add(new InfoHotStreakPopup()));
        templates.Register(InfoSunflowerPopup.Path, o => o.Add(new InfoSunflowerPopup()));
        templates.Register(OtherGamesPopup.Path, o => o.Add(new OtherGamesPopup()));
        templates.Register(RateUsPopup.Path, o => o.Add(new RateUsPopup()));
        templates.Register(YesNoPopup.Path, o => o.Add(new YesNoPopup()));
        templates.Register(SettingPopup2.Path, o => o.Add(new SettingPopup2()));
        templates.Register(GiftCodePopup.Path, o => o.Add(new GiftCodePopup()));
        templates.Register(HelpPopup.Path, o => o.Add(new HelpPopup()));
        templates.Register(SelectLanguagePopup.Path, o => o.Add(new SelectLanguagePopup()));
        templates.Register(SettingQualityPopup.Path, o => o.Add(new SettingQualityPopup()));
    }
}
