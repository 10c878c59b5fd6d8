using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>
/// Offers the player an extra heart for opening the game's page on the web. It raises the maximum number of hearts by one. The game can't
/// know whether the browser has shown the page, so the tap on the button is enough.
/// </summary>
public sealed class InstaHeartPopup : BasePopup
{
    public const string Path = "popups/insta-heart";

    const double SecondsBeforeThanks = .7;

    static string Link => LocalizationTerms.Meta.Popup.InstaHeartPopup.UrlLink;

    protected override bool HidesUnderOtherDialogs => true;

    public static void Show() => MainContainer.PopupManager.ShowDialog<InstaHeartPopup>(Path);

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.InstaHeartPopup.Title, CloseSelf,
        Layers(Icon("page-heart", 400), WhiteText($"\u200E+{Digits(1)}", 76, ButtonLook.Danger.Outline)
            .At(.5f, .5f, TranslationUtil.IsRTL() ? -96 : 96, 62)),
        Speech(LocalizationTerms.Meta.Popup.InstaHeartPopup.InfoText).Sized(40),
        Button(LocalizationTerms.Meta.Popup.InstaHeartPopup.OurPage, ShowInstaPage).AtLeast(380).Named("visit"))
        .Wide(860).Holding(Niloo());

    /// <summary>A character who stands beside the dialog with her phone.</summary>
    static Figure Niloo() => Figure("niloo", 620, "idle").At(0, 1, -400, 0).MirroredForRtl();

    void ShowInstaPage()
    {
        if (InstaHeartPref.VisitedInstaOnce) return;
        if (!NetUtil.IsReachable(ServerAddresses.Of(Link)))
        {
            PurchaseFeedback.ShowFailure(LocalizationTerms.General.Error.InternetConnection);
            return;
        }

        var heartBonus = MainContainer.MaxHeartLogic.FindOrMake(FeaturesType.InstaHeart);
        heartBonus.IsActive = true;  // gives the player the heart
        InstaHeartPref.VisitedInstaOnce = true;
        ServerWords.OpenWebPage(Link);
        GiftReports.GamePageOpened();
        Begin(ShowThanks());
    }

    IEnumerator<Wait> ShowThanks()
    {
        yield return Wait.Seconds(SecondsBeforeThanks);
        yield return Wait.Until(() => MainContainer.PopupManager.Top == this);
        PurchaseFeedback.Show(PurchaseFeedback.Success, LocalizationTerms.Meta.Popup.Instagram.IncreaseHeart, closed: CloseNow);
    }
}
