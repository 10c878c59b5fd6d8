using System.Globalization;
using Wemble.AdsAnalytics;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// The lose dialog. It shows the targets that are left, and cards with the ways to continue. The player gives up by closing it. Each tap on
/// the close button first shows one more thing that the player would lose. Until the last tap they can still continue.
/// </summary>
public sealed class LosePopup : BasePopup
{
    public const string Path = "popups/lose";

    const int MovesOfMoveCard = 5;
    const double SecondsUntilExplained = .1;
    const float NarrowPanel = 880, WidePanel = 1000, PanelEdge = 54, RoomAbove = 230;
    const float UpperHeight = 204, WarningHeight = 48;

    readonly ExtraMoveAdvController video = new();
    LevelManager level = null!;
    ContinueOffer offer = null!;

    /// <summary>The notices that haven't been shown yet. Each says what the player would lose by giving up.</summary>
    Queue<LoseNotice> remainingNotices = [];

    /// <summary>Null until the player has tried to close the dialog.</summary>
    LoseNotice? shownNotice;

    LosePacks packs = null!;

    /// <summary>The pack of coins on the paid card. Null if the card takes the player's own coins.</summary>
    ShopItemModel_V2? shownPack;

    /// <summary>
    /// The upper part of the panel shows the open targets or a notice. The lower part shows the cards, and at the end how a heart is lost.
    /// </summary>
    SwitchingView upperPart = null!, lowerPart = null!;

    /// <summary>To the right of the panel: the offer of a pass, and below it another pack of coins.</summary>
    SwitchingView passOffer = null!, specialPack = null!;

    bool hasVideo, isGivenUp;
    Component? videoCard;

    /// <summary>How many cards for more moves the player can use. 0 if they can't be used now.</summary>
    int moveCardCount;

    float panelWidth;

    float InnerWidth => panelWidth - 2 * PanelEdge;
    int ChoicesOnPanel => 1 + (hasVideo ? 1 : 0) + (moveCardCount > 0 ? 1 : 0);
    Look Look => Look.Of(level.CurrentLevelData.DifficultyUi);
    int MovesOfVideo => video.AddedMoveInLose();
    static LevelLoss Loss => CoreContainer.LevelLoss!;

    public void Config(LevelManager level, ContinueOffer offer)
    {
        this.level = level;
        this.offer = offer;
        packs = new(offer.Price);
        remainingNotices = new(level.AttemptSockets.LoseNotices.GetAll());

        hasVideo = offer.AllowsVideo && video.CanShowAd();
        bool doesAnyFeatureAllowCards = level.AttemptSockets.AllowsMoveCards.AnySaysYes();
        bool canUseMoveCards = doesAnyFeatureAllowCards && offer.AllowsMoveCards;
        moveCardCount = canUseMoveCards ? MainContainer.MetaInventory.Booster5ExtraMoves : 0;
        panelWidth = ChoicesOnPanel > 2 ? WidePanel : NarrowPanel;
        if (hasVideo) video.ReportReady();

        // Count this loss. After several losses, the game offers videos for tools.
        PowerupAdvController.UpdateNeededLoseForPowerupAdv(level.IsTournamentMode());
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeLose;
        PlindoAudio.Play(AudioLibrary.LOSE_POP_UP);
        PlindoMusic.StopMusicCore();
    }

    protected override void Started() => Object.Later(SecondsUntilExplained, TellAboutMoveCard);

    /// <summary>When the player first sees the button that uses a card for more moves, the season pass explains it.</summary>
    void TellAboutMoveCard()
    {
        if (IsClosing) return;
        var button = Object.FindAllBelow<Button>().FirstOrDefault(button => button.Object.Name == "use card");
        if (button != null) level.AttemptSockets.MoveCardOffered.CallAll(button);
    }

    protected override Component Build() => Layers(
        Figure("toranj", 660, "sad").To(Side.Left).AtBottom().Pad(40, 0, 0, 40),
        Column(Theme.Gap, Layers(passOffer = new(() => Space())), Layers(specialPack = new(SpecialPack)))
            .To(Side.Right).Pad(40, 0, 40, 0),
        Layers(
            Panel(Look, LocalizationTerms.Core.Popup.LevelLose.NoMove, CloseSelf,
                    Layers(upperPart = new(Targets)).Size(InnerWidth, UpperHeight),
                    Layers(lowerPart = new(CardsAndWarning))
                        .Size(InnerWidth, ContinueCard.Height + (HeartPenalty.AppliesTo(level) ? WarningHeight : 0)))
                .Wide(panelWidth).Holding(Icon("lose-moves", 190).Breathes(1.04f).At(.5f, 0, 0, -244)))
            .Pad(0, RoomAbove, 0, 0)).Size(Theme.ScreenWidth, Theme.ScreenHeight);

    Component Targets() => Column(Theme.Inner,
        Heading(LocalizationTerms.Core.Popup.ExitLevel.Reminds),
        OpenTargets.Make(level, Look, InnerWidth));

    Component Notice() => Column(Theme.Inner,
        Heading(shownNotice!.Words).Coloured(ButtonLook.Danger.Outline).OneLine(),
        Layers(shownNotice.MakePicture()).Inset(Look).AtLeast(InnerWidth, 130));

    Component CardsAndWarning() => Column(0,
        Cards().High(ContinueCard.Height),
        HeartPenalty.AppliesTo(level) ? HeartPenalty.Warning(WarningHeight) : null);

    Component Cards()
    {
        float width = (InnerWidth - (ChoicesOnPanel - 1) * ContinueCard.Gap) / ChoicesOnPanel;
        return Row(ContinueCard.Gap, PaidCard(width), hasVideo ? VideoCard(width) : null, moveCardCount == 0 ? null : MoveCard(width));
    }

    /// <summary>The card for which the player pays: with coins, or with money if they don't have enough coins.</summary>
    Component PaidCard(float width)
    {
        shownPack = packs.SuitablePack;
        if (shownPack == null)
        {
            if (MainContainer.MetaInventory.CurrentCoin < offer.Price) Run.Note($"CurrentCoinNeedToContinue:{offer.Price}");
            var price = Row(12, Icon("coin", 64), Text(Digits(offer.Price)).OneLine());
            return ContinueCard.Paid(Look, width, offer, Button(price, Continue).Named("continue"));
        }
        return ContinueCard.Paid(Look, width, offer, PackButton(shownPack), shownPack.Picture, packs.CoinsLeftFrom(shownPack));
    }

    Component VideoCard(float width)
    {
        var button = Button(LocalizationTerms.General.Popup.HeartPopup.WatchAdd, RequestAndShowAd, ButtonLook.Secondary).Named("watch");
        videoCard = ContinueCard.Free(Look, width, offer, MovesOfVideo, "badge-video", button).Arriving();
        return videoCard;
    }

    Component MoveCard(float width)
    {
        var content = Row(12, Icon("pass-five-moves", 72), Text(Times(moveCardCount)).OneLine());
        var button = Button(content, ContinueWithSeasonPassFiveExtraBooster, ButtonLook.Gold).Named("use card");
        return ContinueCard.Free(Look, width, offer, MovesOfMoveCard, "golden-ticket", button);
    }

    /// <summary>The button that buys a pack of coins and continues the level at once.</summary>
    Button PackButton(ShopItemModel_V2 pack)
    {
        // If the pack has too few coins to continue the level, the player's own coins pay the rest.
        int ownCoins = packs.OwnCoinsNeededWith(pack);
        string extraCost = ownCoins == 0
            ? ""
            : string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Shop.Lose.AndOwnCoins, Digits(ownCoins));
        return Prices.Button(pack.MarketSku, pack.price, BuyAndContinue, extraCost: extraCost).Named("package");

        void BuyAndContinue() => packs.Buy(pack, Continue);
    }

    Component SpecialPack()
    {
        var pack = packs.SpecialPack;
        if (pack == null || isGivenUp) return Space();
        var card = ShopItem_Single.Make(pack);
        card.AddOnClickListener(_ => packs.Buy(pack, UpdatePacks));
        return card;
    }

    void UpdatePacks()
    {
        lowerPart.SwitchTo(CardsAndWarning);
        specialPack.SwitchTo(SpecialPack);
    }

    /// <summary>Continues the level for coins, or opens the shop if the player doesn't have enough.</summary>
    void Continue()
    {
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerAdditionalMove, GameAnalytics.LocationLose);
        if (MainContainer.MetaInventory.CurrentCoin < offer.Price) OpenShop();
        else CloseAndContinue(Loss.ContinueLevelAfterLose);
    }

    /// <summary>
    /// The coin counter gets a button that opens the shop. Without it the player couldn't get there while the paid card sells a pack.
    /// </summary>
    public override Action? GetMoreCoins => !isGivenUp && GameConfigRepository.IsShopActive ? OpenShop : null;

    public static void OpenShop() => ShopBundlePopup.ShowWithChecked(null, PurchasePageName.InMatch);

    /// <summary>
    /// Called when a dialog above this one has closed. If it was the shop, the player may have more coins now, and need another pack or
    /// none.
    /// </summary>
    public override void OnTopPanelRemoved()
    {
        if (!isGivenUp && shownPack != packs.SuitablePack) UpdatePacks();
        base.OnTopPanelRemoved();
    }

    void RequestAndShowAd() => video.Watch(OnVideoWatched);

    void OnVideoWatched()
    {
        if (!IsClosing && !IsGone)
            CloseAndContinue(() => Loss.ContinueLevelAfterLoseForAdvertiseCase(MovesOfVideo));
        else if (level.Outcome == LevelOutcome.Playing)
            level.MoveCount += MovesOfVideo;  // during the video, the player has continued in another way
        else
            MainContainer.MetaInventory.AddEarnedHearts(1);  // the player has given up during the video, and gets back the heart
        video.ReportComplete();
    }

    /// <summary>Continues the level with a card for five more moves.</summary>
    void ContinueWithSeasonPassFiveExtraBooster()
    {
        if (IsClosing) return;
        MainContainer.MetaInventory.Booster5ExtraMoves--;
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerAdditionalMove, GameAnalytics.LocationLose);
        CloseAndContinue(() => Loss.ContinueLevelAfterLoseForAdvertiseCase(MovesOfMoveCard));
    }

    void CloseAndContinue(Action continueLevel)
    {
        if (IsClosing) return;
        CloseAndThen(continueLevel);
        PlindoMusic.PlayMusicCore(targetVolume: 1, fromStart: false);
    }

    /// <param name="next">Called when the dialog is out of sight. Must remove all dialogs, because this one isn't removed here.</param>
    void CloseAndThen(Action next)
    {
        IsClosing = true;
        MiniTweenController.OnEnd += next;
        MiniTweenController.FireTween(MiniTweenType.Exit, ignoreDelay: false);
    }

    /// <summary>Shows the next thing that the player would lose. If everything was shown, the player gives up.</summary>
    public override void CloseSelf()
    {
        if (IsClosing || isGivenUp) return;
        if (remainingNotices.TryDequeue(out var next)) ShowNotice(next);
        else Begin(GiveUp());
    }

    void ShowNotice(LoseNotice next)
    {
        bool isFirst = shownNotice == null;
        if (isFirst) ReplaceVideoByPassOffer();
        shownNotice = next;
        upperPart.SwitchTo(Notice, scaleAtStart: .2f, seconds: .5);
    }

    void ReplaceVideoByPassOffer()
    {
        passOffer.SwitchTo(() => level.AttemptSockets.PassOffers.GetAll().FirstOrDefault() ?? Space());
        if (!hasVideo) return;
        hasVideo = false;
        videoCard!.Leave().OnEnd(() =>
        {
            if (!isGivenUp) lowerPart.SwitchTo(CardsAndWarning);  // the other cards get its place
        });
    }

    IEnumerator<Wait> GiveUp()
    {
        isGivenUp = true;
        specialPack.Rebuild();  // hides the pack
        CountLossForVideoOffer();
        if (HeartPenalty.AppliesTo(level)) yield return Wait.For(ShowHeartLoss());
        PlayCloseSFX();
        CloseAndThen(Loss.LoseLevelAndShowLevelStart);
    }

    /// <summary>
    /// Players who give up often are offered a video for more moves. A level offers it only at the first loss, so only that one is counted.
    /// </summary>
    void CountLossForVideoOffer()
    {
        if (offer.IsFirstLoss) ExtraMoveAdvController.IncrementCountUserLostAndDidntBuyCoin();
    }

    /// <summary>Shows in place of the cards how the player loses a heart.</summary>
    IEnumerator<Wait> ShowHeartLoss()
    {
        var heartLoss = new HeartLossView();
        if (shownNotice is { StaysDuringHeartLoss: false }) upperPart.SwitchTo(Targets);
        lowerPart.SwitchTo(() => Layers(heartLoss));
        return heartLoss.Play();
    }

    public override bool ShowsCoinBalance => !isGivenUp;
    protected override bool HidesUnderOtherDialogs => true;
}
