using System.Collections.Immutable;
using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Out of moves: what was left to do, and the ways to go on. Closing it means giving up.</summary>
public sealed class LosePopup : BasePopup
{
    public const string Path = "popups/lose";

    const int MovesOfCard = 5, MovesOfVideo = 3;
    const float CardWidth = 272, CardHeight = 356;

    LevelManager level = null!;
    ContinueOffer offer = null!;
    Routine? heartLoss;

    Look Look => Look.Of(level.CurrentLevelData.DifficultyUi);
    static LevelLoss Loss => CoreContainer.LevelLoss!;

    public void Config(LevelManager level, ContinueOffer offer) => (this.level, this.offer) = (level, offer);

    protected override void OnCreated()
    {
        base.OnCreated();
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeLose;
        PlindoAudio.Play(AudioLibrary.LOSE_POP_UP);
        PlindoMusic.StopMusicCore();
    }

    protected override Component Build() => Layers(
        Figure("toranj", 560, "sad").To(Side.Left).Down().Pad(130, 0, 0, 60),
        Panel(Look, LocalizationTerms.Core.Popup.LevelLose.NoMove, CloseSelf,
            Heading(LocalizationTerms.Core.Popup.ExitLevel.Reminds),
            OpenTargets.Make(level, Look),
            Row(30, CoinCard(), VideoCard(), PassCard()))
            .Wide(970).Holding(Icon("lose-moves", 180).At(.5f, 0, 0, -190))).Fill();

    Component CoinCard() => Card(offer.Moves, Gifts(),
        Button(Row(12, Icon("coin", 60), Text(Digits(offer.Price)).OneLine()), Continue).Named("continue"));

    Component? VideoCard() => offer.Turn == 1 && Run.Get<RewardedVideos>().CanShowAd(VideoAdType.ExtraMove)
        ? Card(MovesOfVideo, Icon("video", 84), Button(LocalizationTerms.General.Popup.HeartPopup.WatchAdd, RequestAndShowAd, ButtonLook.Secondary))
        : null;

    Component? PassCard() => offer.Turn == 1 && MainContainer.SeasonPassContainer.IsCurrentlyActivated && MainContainer.MetaInventory.Booster5ExtraMoves > 0
        ? Card(MovesOfCard, null, Button(LocalizationTerms.General.Utils.Continue, ContinueWithSeasonPassFiveExtraBooster, ButtonLook.Gold))
        : null;

    Component Card(int moves, Component? gift, Button button) => Column(14,
        Layers(Icon("moves-plus", 168), Bright($"+{Digits(moves)}", 62, Look.Normal.Lip), gift?.At(0, 1, -20, 10)),
        Caption(LocalizationTerms.Core.Popup.LevelLose.ExteraMove),
        button.High(96).Wide(CardWidth - 36)).Inset(Look).Pad(18, 12).Size(CardWidth, CardHeight);

    /// <summary>The boosters that lie on the board after a paid continue.</summary>
    Component? Gifts() => offer.Boosters.IsEmpty ? null
        : Row(-18, Each(offer.Boosters, kind => Icon(Run.Get<SpriteContainer>().GetSpriteByType(kind)!, 84)));

    void Continue()
    {
        if (MainContainer.MetaInventory.CurrentCoin < offer.Price) ShopBundlePopup.ShowWithChecked(null, PurchasePageName.InMatch);
        else GoOn(Loss.ContinueLevelAfterLose);
    }

    void RequestAndShowAd() => Run.Get<RewardedVideos>().RequestAndShowAdv(VideoAdType.ExtraMove,
        () => GoOn(() => Loss.ContinueLevelAfterLoseForAdvertiseCase(MovesOfVideo)));

    void ContinueWithSeasonPassFiveExtraBooster()
    {
        if (IsClosing) return;
        MainContainer.MetaInventory.Booster5ExtraMoves--;
        GoOn(() => Loss.ContinueLevelAfterLoseForAdvertiseCase(MovesOfCard));
    }

    void GoOn(Action next)
    {
        if (IsClosing) return;
        Leave(next);
        PlindoMusic.PlayMusicCore(1, fromStart: false);
    }

    void Leave(Action next)
    {
        IsClosing = true;
        MiniTweenController.OnEnd += next;
        MiniTweenController.FireTween(MiniTweenType.Exit, ignoreDelay: false);
    }

    /// <summary>Gives up.</summary>
    public override void CloseSelf()
    {
        if (IsClosing || heartLoss is { IsOver: false }) return;
        heartLoss = Begin(ShowHeartLose());
    }

    IEnumerator<Wait> ShowHeartLose()
    {
        yield return Wait.Frame;
        if (IsClosing) yield break;
        PlayCloseSFX();
        Leave(Loss.LoseLevelAndShowLevelStart);
    }
}
