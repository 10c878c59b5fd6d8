using System.Globalization;
using Wemble.AdsAnalytics;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// Out of moves: what was left to do, and the ways to go on. Closing it means giving up: it first shows, one by one, what
/// that costs, and until the heart goes the player may think again.
/// </summary>
public sealed class LosePopup : BasePopup
{
    public const string Path = "popups/lose";

    const int MovesOfCard = 5;
    const double SettleSeconds = .1;
    const float NarrowPanel = 880, WidePanel = 1000, PanelEdge = 54, RoomAbove = 230, StakeHeight = 204, OffersHeight = 384, WarningHeight = 48;

    readonly ExtraMoveAdvController film = new();
    LevelManager level = null!;
    ContinueOffer offer = null!;
    Queue<LoseNotice> notices = [];
    LoseNotice? notice;
    LosePackages packages = null!;
    ShopItemModel_V2? proper;
    Page stake = null!, offers = null!, beside = null!, special = null!;
    bool hasVideo, isGivenUp;
    int cards;
    float panelWidth;

    float InnerWidth => panelWidth - 2 * PanelEdge;
    int Ways => 1 + (hasVideo ? 1 : 0) + (cards > 0 ? 1 : 0);
    Look Look => Look.Of(level.CurrentLevelData.DifficultyUi);
    int MovesOfVideo => film.AddedMoveInLose();
    static LevelLoss Loss => CoreContainer.LevelLoss!;

    public void Config(LevelManager level, ContinueOffer offer)
    {
        (this.level, this.offer) = (level, offer);
        packages = new(offer.Price);
        notices = new(level.Stakes.LoseNotices.Ask());
        hasVideo = offer is { Turn: 1, HasMoreMoves: false } && film.CanShowAd();
        cards = level.Stakes.TakesMoveCards.AnySaysYes() && offer.Turn == 1 ? MainContainer.MetaInventory.Booster5ExtraMoves : 0;
        panelWidth = Ways > 2 ? WidePanel : NarrowPanel;
        if (hasVideo) film.ReportReady();
        PowerupAdvController.UpdateNeededLoseForPowerupAdv(level.IsTournamentMode());
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeLose;
        PlindoAudio.Play(AudioLibrary.LOSE_POP_UP);
        PlindoMusic.LowerMusicCore();
    }

    protected override void Started() => Object.Later(SettleSeconds, () =>
    {
        if (IsClosing || Object.FindAllBelow<Button>().FirstOrDefault(button => button.Object.Name == "use card") is not { } card) return;
        level.Stakes.MoveCardOffered.Tell(card);
    });

    protected override Component Build() => Layers(
        Figure("toranj", 660, "sad").To(Side.Left).Down().Pad(40, 0, 0, 40),
        Column(Theme.Gap, Layers(beside = new(() => Space())), Layers(special = new(SpecialPackage))).To(Side.Right).Pad(40, RoomAbove, 40, 0),
        Layers(
            Panel(Look, LocalizationTerms.Core.Popup.LevelLose.NoMove, CloseSelf,
                    Layers(stake = new(Targets)).Size(InnerWidth, StakeHeight),
                    Layers(offers = new(Offers)).Size(InnerWidth, OffersHeight + (OwedHeart.IsAtStake(level) ? WarningHeight : 0)))
                .Wide(panelWidth).Holding(Icon("lose-moves", 190).Breathes(1.04f).At(.5f, 0, 0, -244))).Pad(0, RoomAbove, 0, 0)).Size(Theme.ScreenWidth, Theme.ScreenHeight);

    Component Targets() => Column(Theme.Inner, Heading(LocalizationTerms.Core.Popup.ExitLevel.Reminds), OpenTargets.Make(level, Look, InnerWidth));

    Component Notice() => Column(Theme.Inner,
        Heading(notice!.Words).Coloured(ButtonLook.Danger.Outline).OneLine(),
        Layers(notice.MakePicture()).Inset(Look).AtLeast(InnerWidth, 130));

    Component Offers() => Column(0, Cards().High(OffersHeight), OwedHeart.IsAtStake(level) ? OwedHeart.Warning(WarningHeight) : null);

    Component Cards()
    {
        float width = (InnerWidth - (Ways - 1) * ContinueCard.Gap) / Ways;
        return Row(ContinueCard.Gap,
            PaidCard(width),
            !hasVideo ? null : ContinueCard.Free(Look, width, MovesOfVideo, "badge-video",
                Button(LocalizationTerms.General.Popup.HeartPopup.WatchAdd, RequestAndShowAd, ButtonLook.Secondary).Named("watch")).Arriving(),
            cards == 0 ? null : ContinueCard.Free(Look, width, MovesOfCard, "golden-ticket",
                Button(Row(12, Icon("pass-five-moves", 72), Text(Times(cards)).OneLine()), ContinueWithSeasonPassFiveExtraBooster, ButtonLook.Gold).Named("use card")));
    }

    Component PaidCard(float width) => (proper = packages.Proper) is { } pack
        ? ContinueCard.Paid(Look, width, offer, PackageButton(pack), pack.Picture, Math.Max(0, packages.Excess(pack)))
        : ContinueCard.Paid(Look, width, offer, Button(Row(12, Icon("coin", 64), Text(Digits(offer.Price)).OneLine()), Continue).Named("continue"));

    Button PackageButton(ShopItemModel_V2 pack) => Prices.Button(pack.MarketSku, pack.price, () => packages.Buy(pack, isSpecial: false, Continue),
        alsoTaken: packages.Excess(pack) is < 0 and var own ? string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Shop.Lose.AndOwnCoins, Digits(-own)) : "").Named("package");

    Component SpecialPackage()
    {
        if (packages.Special is not { } pack || isGivenUp) return Space();
        var card = ShopItem_Single.Make(pack);
        card.AddOnClickListener(_ => packages.Buy(pack, isSpecial: true, ShowPackages));
        return card;
    }

    void ShowPackages()
    {
        offers.Turn(Offers);
        special.Turn(SpecialPackage);
    }

    void Continue()
    {
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerAdditionalMove, GameAnalytics.LocationLose);
        if (MainContainer.MetaInventory.CurrentCoin < offer.Price) OpenShop();
        else GoOn(Loss.ContinueLevelAfterLose);
    }

    /// <summary>A pack may stand in place of the button that leads to the shop.</summary>
    public override Action? GetMoreCoins => !isGivenUp && GameConfigRepository.IsShopActive ? OpenShop : null;

    public static void OpenShop() => ShopBundlePopup.ShowWithChecked(null, PurchasePageName.InMatch);

    public override void OnTopPanelRemoved()
    {
        if (!isGivenUp && proper != packages.Proper) ShowPackages();
        base.OnTopPanelRemoved();
    }

    void RequestAndShowAd() => film.Watch(() =>
    {
        if (!IsClosing && !IsGone) GoOn(() => Loss.ContinueLevelAfterLoseForAdvertiseCase(MovesOfVideo));
        else if (level.Outcome == LevelOutcome.Playing) level.MoveCount += MovesOfVideo;
        else MainContainer.MetaInventory.AddEarnedHearts(1);  // the film came after the player had given up, which cost one
        film.ReportComplete();
    });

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
        if (IsClosing || isGivenUp) return;
        if (notices.TryDequeue(out var next)) Show(next);
        else Begin(GiveUp());
    }

    void Show(LoseNotice next)
    {
        if (notice == null) SwapVideoForPass();
        notice = next;
        stake.Turn(Notice);
    }

    void SwapVideoForPass()
    {
        beside.Turn(() => level.Stakes.LoseCards.Ask().FirstOrDefault() ?? Space());
        if (!hasVideo) return;
        hasVideo = false;
        offers.Turn(Offers);
    }

    IEnumerator<Wait> GiveUp()
    {
        isGivenUp = true;
        special.Rebuild();
        if (offer.Turn == 1) ExtraMoveAdvController.IncrementCountUserLostAndDidntBuyCoin();
        if (OwedHeart.IsAtStake(level))
        {
            var heart = new HeartGoing();
            if (notice is { StaysVisible: false }) stake.Turn(Targets);
            offers.Turn(() => Layers(heart));
            yield return Wait.For(heart.Go());
        }
        PlayCloseSFX();
        Leave(Loss.LoseLevelAndShowLevelStart);
    }

    public override bool ShowsCoinBalance => !isGivenUp;
    protected override bool HidesUnderOtherDialogs => true;
}
