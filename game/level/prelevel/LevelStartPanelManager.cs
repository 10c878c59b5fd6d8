using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// The pre-level panel. Before each level it shows the targets and the reward, and the player chooses boosters and taps Play.
/// </summary>
public sealed class LevelStartPanelManager : BasePopup
{
    public const string Path = "popups/level-start";
    const float InnerWidth = 668, SectionGap = 44;
    const int MaxTargets = 4;

    readonly List<BoosterSlot> slots = [];
    readonly PanelReports reports = new();
    FlyIn gifts = null!;

    /// <summary>The booster that the player can get for a rewarded video. Null if there is none.</summary>
    PreLevelBooster? videoBooster;

    /// <summary>Starts the level with the chosen boosters. Set by whoever opens the panel: the map, or the level that was lost.</summary>
    public Action<LevelModel, IReadOnlySet<ItemType>> OnPlay { get; set; } = (_, _) => { };

    /// <summary>Whether a lesson of the map has opened the panel. The player can't close it then, only play.</summary>
    public bool IsFromTutorial { get; set; }

    /// <summary>Whether the player has just lost this level. The button then says "Play again".</summary>
    public bool IsPlayedAgain { get; set; }

    /// <summary>
    /// Whether this is a level of the tournament that begins after the last level. Must be set before <see cref="SetCurrentLevel"/> is
    /// called.
    /// </summary>
    public bool IsFromEndTournament { get; set; }

    /// <summary>The difficulty that a tournament shows for this level. Null: the level's own difficulty is shown.</summary>
    public DifficultyUi? TournamentDifficulty { get; set; }
    public DifficultyUi Difficulty => TournamentDifficulty ?? Level.UiDifficulty;
    Look Look => Look.Of(Difficulty);

    /// <summary>The level that the panel shows. Before <see cref="SetCurrentLevel"/> is called, it is the last played one.</summary>
    public LevelModel Level { get; private set; } = null!;

    /// <summary>Whether taps do nothing now, because a gift is flying into its slot or the level is about to start.</summary>
    bool IgnoresTaps => gifts.Flights.Any;

    protected override bool HidesUnderOtherDialogs => true;

    protected override void Created()
    {
        gifts = Object.Add<FlyIn>();
        Level = CoreContainer.GameLevelController.LoadLevelModel(CoreContainer.GameLevelController.LoadedLevelNumber);
        reports.Opened();
    }

    /// <summary>Must be called right after the panel was opened, before it is built.</summary>
    public void SetCurrentLevel(int number)
    {
        Level = CoreContainer.GameLevelController.LoadLevelModel(number);
        videoBooster = Run.Get<BoosterOffer>().For(number);
        reports.LevelSet(IsFromEndTournament);
    }

    protected override void Started()
    {
        reports.Shown(Level.levelNumber);

        // After several losses in this level, the slots wobble in front of bright rays, to recommend boosters.
        bool isHintDue = LevelStartHintManager.TakeHint(Level.levelNumber);
        if (isHintDue)
        {
            foreach (var slot in slots.Where(slot => slot.IsUnlocked)) slot.Advice.Show(raysStay: false);
        }

        // Some levels unlock a new booster or tool.
        var unlock = BoosterUnlock.DueAt(Level.levelNumber);
        if (unlock != null) ShowUnlock(unlock);
    }

    protected override Component Build()
    {
        // The slots are made anew, so remember what the player has chosen.
        var chosen = slots.Where(slot => slot.IsChosen).Select(slot => slot.Booster).ToHashSet();
        slots.Clear();
        var panel = Panel(Look, Title, IsFromTutorial ? null : CloseSelf,
        [
            Row(0, Heading(LocalizationTerms.Core.Level.Target), Space().Grow(), Reward()).Size(InnerWidth - 24, 60),
            Row(44, Each(Targets(), Target)).Inset(Look).AtLeast(InnerWidth, 170),
            // No "Select boosters" in the first levels, in which all slots are still locked.
            PreLevelBooster.All.Any(booster => Level.levelNumber >= booster.UnlockLevel)
                ? Heading(LocalizationTerms.General.Popup.LevelStart.SelectBooster)
                : null,
            Row(52, Each(PreLevelBooster.All, booster => MakeSlot(booster, chosen.Contains(booster)))),
            Space(0, 4),
            Row(Theme.Gap, PlayButton(), VideoButton()),
        ]).AtLeast(840);
        var sections = Run.Get<LevelSockets>().PanelSections.InOrder
            .Select(make => FeatureCallbacks.Try(() => make(this)))
            .OfType<Component>();
        return Flanked(panel, [.. sections]);
    }

    Component PlayButton()
    {
        var text = Text(IsPlayedAgain ? PlainTerms.Play_Again : PlainTerms.Play).Sized(84);
        return Button(text, StartCurrentLevel, ButtonLook.Play(Look)).Size(videoBooster == null ? 492 : 430, 142).Named("play");
    }

    /// <summary>The button that offers a booster for a rewarded video.</summary>
    Component? VideoButton()
    {
        if (videoBooster == null) return null;
        var pictures = Row(10, Icon("badge-video", 70), Icon(videoBooster.Picture, 92));
        return Button(pictures, WatchVideo, ButtonLook.Secondary).Size(214, 142).Named("watch");
    }

    /// <summary>
    /// Puts the small panels of events beside the main panel. Toranj stands there too, unless two events need the space on both sides.
    /// </summary>
    Component Flanked(Component panel, Component[] sections)
    {
        if (sections is [var first, var second, ..]) return Row(SectionGap, first, panel, second);

        // Toranj looks to the right, so the panel stands on her right side in all languages.
        var character = Figure("toranj", 660, "idle").AtBottom();
        var section = sections.FirstOrDefault();
        return Run.Get<Reading>().RightToLeft
            ? Row(SectionGap, section, Row(-30, panel, character))
            : Row(SectionGap, Row(-30, character, panel), section);
    }

    string Title
    {
        get
        {
            string difficulty = Difficulty switch
            {
                DifficultyUi.Super => PlainTerms.SuperHard,
                DifficultyUi.Difficult => PlainTerms.Hard,
                _ => "",
            };
            string name = IsFromEndTournament ? LevelName.OfTournamentLevel : LevelName.Of(Level.levelNumber);
            return name + difficulty;
        }
    }

    /// <summary>The coins that the player gets for winning. In hard levels they stand on a coloured ribbon.</summary>
    Component Reward()
    {
        string coins = Digits(LevelRewardConfig.Current.GetCoinByLevelDifficulty(Difficulty));
        if (Look == Look.Normal)
        {
            return Row(8,
                Heading(LocalizationTerms.General.Utils.LevelReward).OneLine(), Space(6),
                Icon("coin", 50), Text(coins).Sized(Theme.Heading).OneLine()).Named("reward");
        }
        return Row(-26,
            Icon("emblem" + Look.Ending, 92),
            DifficultyTag.Of(Look, Row(8, Icon("coin", 46), WhiteText(coins, Theme.Heading, Look.Outline))).Size(250, 76)).Named("reward");
    }

    IEnumerable<TargetItem> Targets() => Level.levelTargetModel?.TargetItems?.Take(MaxTargets) ?? [];

    Component Target(TargetItem target)
    {
        bool isPlainTile = CoreTypeHelper.IsSolidColorType(target.Type);
        var colour = isPlainTile ? CoreTypeHelper.ColourOfPlainTile(target.Type) : target.Color;
        return Layers(Icon(Run.Get<SpriteContainer>().GetSpriteByType(target.Type, colour), 118),
            Text(Digits(target.Count)).Sized(54).Coloured(Theme.White, Theme.Ink).OneLine().At(1, 1, 8, 24)).Size(118, 118);
    }

    Component MakeSlot(PreLevelBooster booster, bool isChosen)
    {
        var part = BoosterSlot.Make(booster, Level.levelNumber, Look, SlotTapped, out var slot);
        slot.IsChosen = isChosen;
        slots.Add(slot);
        return part;
    }

    BoosterSlot SlotOf(RewardType reward) => slots.First(slot => slot.Booster.Reward == reward);

    void SlotTapped(BoosterSlot slot)
    {
        if (IgnoresTaps) return;
        if (!slot.IsUnlocked)
        {
            foreach (var other in slots) other.Tip.Hide();
            slot.Tip.Show();
            return;
        }
        if (slot.Booster.IsEndless) return;  // it is always used
        if (slot.Booster.Stock <= 0) OfferPack(slot.Booster);
        else slot.IsChosen = !slot.IsChosen;
    }

    void OfferPack(PreLevelBooster booster)
    {
        reports.PackOffered();
        var (count, coins) = booster.Pack;
        var notice = MainContainer.PopupManager.ShowDialog<PurchaseNoticePopup>(PurchaseNoticePopup.Path);
        notice.Config(booster.Name, booster.Picture, Kit.Times(count), booster.Name, coins);
        notice.OnButtonClicked = () =>
            CoinPurchase.Buy(notice, PurchasePageName.PreMatch, new(booster.Reward, count), coins, reports.PlaceName);
    }

    void WatchVideo()
    {
        var reward = videoBooster!.Reward;
        if (IgnoresTaps) return;
        new LevelStartAdvController().Watch(() => OnVideoWatched(new(reward, 1)));
    }

    /// <summary>Gives the player the booster of the video, chooses it, and starts the level.</summary>
    void OnVideoWatched(RewardItem booster)
    {
        MainContainer.OwedRewards.Owe(source: null, booster).CreditAll();  // VideoWatched reports it
        reports.VideoWatched(booster);
        if (IsClosing || IsGone) return;
        SlotOf(booster.Type).IsChosen = true;
        Run.Get<BoosterOffer>().OnTaken();
        videoBooster = null;
        Rebuild();
        Begin(StartLevelSoon());
    }

    void ShowUnlock(BoosterUnlock unlock)
    {
        var popup = MainContainer.PopupManager.ShowDialog<BoosterUnlockPopup>(BoosterUnlockPopup.Path);
        popup.Unlock = unlock;
        popup.OnButtonClicked = () => GiveGift(unlock);
    }

    /// <summary>
    /// Gives the player the gift for a new booster or tool. It is recorded as a debt at once. Boosters fly to their slot, and each is added
    /// to the stock when it arrives.
    /// </summary>
    void GiveGift(BoosterUnlock unlock)
    {
        reports.Unlocked(unlock);
        unlock.IsShown = true;
        var debt = MainContainer.OwedRewards.Owe(PanelReports.UnlockGift, new RewardItem(unlock.Reward, BoosterUnlock.GiftCount));
        if (unlock.IsTool)
        {
            debt.CreditAll();  // this panel has no slots for tools
            return;
        }
        gifts.Start(
            BoosterUnlock.GiftCount,
            target: () => SlotOf(unlock.Reward).SlotObject,
            picture: Run.Get<Pictures>().Of(unlock.Picture),
            arrived: () => debt.Credit(unlock.Reward, 1));
    }

    /// <summary>For developers: shows ten rockets flying into their slot. The player doesn't get them.</summary>
    public void ShowRocketsFlying() =>
        gifts.Start(10, target: () => SlotOf(RewardType.Rocket).SlotObject, Run.Get<Pictures>().Of("rocket"), arrived: () => { });

    /// <summary>Starts the level after a short time, in which the player sees that the new booster is chosen.</summary>
    IEnumerator<Wait> StartLevelSoon()
    {
        using (gifts.Flights.Hold(this)) yield return Wait.Seconds(.5);  // taps are ignored meanwhile
        StartCurrentLevel();
    }

    public void StartCurrentLevel()
    {
        if (IgnoresTaps || IsClosing) return;
        if (IsFromEndTournament && !NetUtil.HasInternetConnection())
        {
            PurchaseFeedback.ShowFailure(LocalizationTerms.General.Popup.Tournament.InternetErr);
            return;
        }
        if (MainContainer.MetaInventory.Heart <= 0)
        {
            MainContainer.PopupManager.ShowDialog<HeartPopup>(HeartPopup.Path).IsFromLevelStart = true;
            return;
        }
        reports.PlayTapped(Level.levelNumber, IsFromTutorial);
        IsClosing = true;
        MiniTweenController.FireTween(MiniTweenType.Exit, ignoreDelay: false);  // lets the panel leave the screen
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        CoreContainer.GameLevelController.LevelTypeData = IsFromEndTournament ? LevelType.EndLevelTournament : LevelType.Standard;
        Run.Get<LevelSockets>().PlayChosen.CallAll(this);
        OnPlay(Level, slots.Where(slot => slot.WillBeUsed).Select(slot => slot.Booster.Item).ToHashSet());
    }

    public override void CloseSelf()
    {
        if (!IsFromTutorial && !IgnoresTaps) base.CloseSelf();
    }
}
