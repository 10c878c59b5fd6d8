using Wemble.AdsAnalytics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// Out of moves: what was left to do, and the ways to go on. Closing it means giving up: it first shows, one by one, what
/// that costs.
/// </summary>
public sealed class LosePopup : BasePopup
{
    public const string Path = "popups/lose";

    const int MovesOfCard = 5, MovesOfVideo = 3;
    const float PanelWidth = 900, RoomAbove = 220;

    LevelManager level = null!;
    ContinueOffer offer = null!;
    Queue<LoseNotice> notices = [];
    LoseNotice? notice;
    HeartGoing? heart;

    Look Look => Look.Of(level.CurrentLevelData.DifficultyUi);
    static LevelLoss Loss => CoreContainer.LevelLoss!;

    public void Config(LevelManager level, ContinueOffer offer) => (this.level, this.offer) = (level, offer);

    protected override void OnCreated()
    {
        base.OnCreated();
        notices = Run.Get<LoseNotices>().Make();
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeLose;
        PlindoAudio.Play(AudioLibrary.LOSE_POP_UP);
        PlindoMusic.StopMusicCore();
    }

    protected override Component Build() => Layers(
        Figure("toranj", 600, "sad").To(Side.Left).Down().Pad(130, 0, 0, 50),
        Layers(
            Panel(Look, LocalizationTerms.Core.Popup.LevelLose.NoMove, CloseSelf, heart != null ? [heart] : notice != null ? [notice.Build()] : Offers())
                .Wide(PanelWidth).Holding(Icon("lose-moves", 190).At(.5f, 0, 0, -250))).Pad(0, RoomAbove, 0, 0)).Size(Theme.ScreenWidth, Theme.ScreenHeight);

    Component?[] Offers()
    {
        Component?[] free = [VideoCard(), PassCard()];
        return
        [
            Heading(LocalizationTerms.Core.Popup.ExitLevel.Reminds),
            OpenTargets.Make(level, Look),
            Row(30, [free.Any(card => card != null) ? ContinueCard.Make(Look, offer.Moves, null, PayButton()) : ContinueCard.MakeWide(Look, offer, PayButton()), .. free]),
        ];
    }

    Button PayButton() => Button(Row(12, Icon("coin", 64), Text(Digits(offer.Price)).OneLine()), Continue).Named("continue");

    Component? VideoCard() => offer is { Turn: 1, HasMoreMoves: false } && Run.Get<RewardedVideos>().CanShowAd(VideoAdType.ExtraMove)
        ? ContinueCard.Make(Look, MovesOfVideo, "badge-video",
            Button(LocalizationTerms.General.Popup.HeartPopup.WatchAdd, RequestAndShowAd, ButtonLook.Secondary).Named("watch"))
        : null;

    Component? PassCard() => offer.Turn == 1 && MainContainer.SeasonPassContainer.IsCurrentlyActivated && MainContainer.MetaInventory.Booster5ExtraMoves > 0
        ? ContinueCard.Make(Look, MovesOfCard, "gift-code",
            Button(LocalizationTerms.General.Utils.Continue, ContinueWithSeasonPassFiveExtraBooster, ButtonLook.Gold).Named("use card"))
        : null;

    void Continue()
    {
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerAdditionalMove, GameAnalytics.LocationLose);
        if (MainContainer.MetaInventory.CurrentCoin < offer.Price) ShopBundlePopup.ShowWithChecked(null, PurchasePageName.InMatch);
        else GoOn(Loss.ContinueLevelAfterLose);
    }

    void RequestAndShowAd() => Run.Get<RewardedVideos>().RequestAndShowAdv(VideoAdType.ExtraMove,
        () => GoOn(() => Loss.ContinueLevelAfterLoseForAdvertiseCase(MovesOfVideo)));

    void ContinueWithSeasonPassFiveExtraBooster()
    {
        if (IsClosing) return;
        MainContainer.MetaInventory.Booster5ExtraMoves--;
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerAdditionalMove, GameAnalytics.LocationLose);
        GoOn(() => Loss.ContinueLevelAfterLoseForAdvertiseCase(MovesOfCard));
    }

    void GoOn(Action next)
    {
        if (IsClosing) return;
        Leave(next);
        PlindoMusic.PlayMusicCore(1, fromStart: false);
    }

    /// <summary>What comes next removes all dialogs, this one too.</summary>
    void Leave(Action next)
    {
        IsClosing = true;
        MiniTweenController.OnEnd += next;
        MiniTweenController.FireTween(MiniTweenType.Exit, ignoreDelay: false);
    }

    /// <summary>Gives up, step by step.</summary>
    public override void CloseSelf()
    {
        if (IsClosing || heart != null) return;
        while (notices.TryDequeue(out notice) && !notice.IsDue(level)) { }
        if (notice == null && OwedHeart.IsAtStake(level)) heart = new();
        if (notice != null || heart != null) Rebuild();
        if (notice == null) Begin(EndLevel());
    }

    IEnumerator<Wait> EndLevel()
    {
        if (heart != null) yield return Wait.For(heart.Go());
        if (IsClosing) yield break;
        PlayCloseSFX();
        Leave(Loss.LoseLevelAndShowLevelStart);
    }

    public override bool AsksForCoins => heart == null && notice == null;
    protected override bool GivesWay => true;
}
