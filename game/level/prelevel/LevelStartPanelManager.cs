using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Before every level: what it asks for, and what to take along.</summary>
public sealed class LevelStartPanelManager : BasePopup
{
    public const string Path = "popups/level-start";
    const float InnerWidth = 668, SectionGap = 44;
    const int MostTargets = 4;

    readonly List<BoosterSlot> slots = [];
    readonly PanelReports reports = new();
    LevelModel level = null!;
    FlyIn gifts = null!;
    PreLevelBooster? offered;

    /// <summary>Into the level with these boosters. The map and a lost level each have their own way there.</summary>
    public Action<LevelModel, IReadOnlySet<ItemType>> OnPlay { get; set; } = (_, _) => { };

    /// <summary>Opened by a lesson: it can't be closed, only played.</summary>
    public bool IsFromTutorial { get; set; }

    /// <summary>The level was lost a moment ago.</summary>
    public bool IsPlayedAgain { get; set; }

    /// <summary>A level of the tournament that follows the last one. Set before <see cref="SetCurrentLevel"/>.</summary>
    public bool IsFromEndTournament { get; set; }

    /// <summary>A tournament says itself how hard its level is; null: as the board says.</summary>
    public DifficultyUi? OwnDifficulty { get; set; }

    /// <summary>The one that is shown.</summary>
    public LevelModel Level => level;

    protected override bool HidesUnderOtherDialogs => true;
    public DifficultyUi Difficulty => OwnDifficulty ?? level.UiDifficulty;
    Look Look => Look.Of(Difficulty);

    protected override void Created()
    {
        gifts = Object.Add<FlyIn>();
        level = CoreContainer.GameLevelController.LoadLevelModel(CoreContainer.GameLevelController.LoadedLevelNumber);
        reports.Opened();
    }

    /// <summary>Right after the panel was opened; else it shows the level that was played last.</summary>
    public void SetCurrentLevel(int number)
    {
        level = CoreContainer.GameLevelController.LoadLevelModel(number);
        offered = Run.Get<BoosterOffer>().For(number);
        reports.LevelSet(IsFromEndTournament);
    }

    protected override void Started()
    {
        reports.Shown(level.levelNumber);
        if (LevelStartHintManager.IsHintDue(level.levelNumber))
            foreach (var slot in slots.Where(slot => slot.IsOpen)) slot.Advice.Show(stays: false);
        if (BoosterUnlock.DueAt(level.levelNumber) is { } unlock) ShowUnlock(unlock);
    }

    protected override Component Build()
    {
        var picked = slots.Where(slot => slot.IsPicked).Select(slot => slot.Booster).ToHashSet();
        slots.Clear();
        var panel = Panel(Look, Title, IsFromTutorial ? null : CloseSelf,
        [
            Row(0, Heading(LocalizationTerms.Core.Level.Target), Space().Grow(), Reward()).Size(InnerWidth - 24, 60),
            Row(44, Each(Targets(), Target)).Inset(Look).AtLeast(InnerWidth, 170),
            // Nothing to choose yet: the slots alone say that something will come.
            PreLevelBooster.All.Any(booster => level.levelNumber >= booster.UnlockLevel) ? Heading(LocalizationTerms.General.Popup.LevelStart.SelectBooster) : null,
            Row(52, Each(PreLevelBooster.All, booster => MakeSlot(booster, picked.Contains(booster)))),
            Space(0, 4),
            Row(Theme.Gap,
                Button(Text(IsPlayedAgain ? PlainTerms.Play_Again : PlainTerms.Play).Sized(84), StartCurrentLevel, ButtonLook.Play(Look)).Size(offered == null ? 492 : 430, 142).Named("play"),
                offered == null ? null : Button(Row(10, Icon("badge-video", 70), Icon(offered.Picture, 92)), RequestAndShowAd, ButtonLook.Secondary).Size(214, 142).Named("watch")),
        ]).AtLeast(840);
        return Flanked(panel, [.. Run.Get<LevelSockets>().PanelSections.InOrder.Select(make => Sockets.Try(() => make(this))).OfType<Component>()]);
    }

    /// <summary>Toranj gives way while two events stand beside the panel.</summary>
    Component Flanked(Component panel, Component[] sections)
    {
        if (sections is [var first, var second, ..]) return Row(SectionGap, first, panel, second);
        // She looks to the right: the panel stands there in both languages.
        var girl = Figure("toranj", 660, "idle").Down();
        var section = sections.FirstOrDefault();
        return Run.Get<Reading>().RightToLeft ? Row(SectionGap, section, Row(-30, panel, girl)) : Row(SectionGap, Row(-30, girl, panel), section);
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
            return LevelName.Of(level.levelNumber, IsFromEndTournament) + difficulty;
        }
    }

    /// <summary>Coins for winning. The greater prize of a hard level stands on its tag.</summary>
    Component Reward()
    {
        string coins = Digits(LevelRewardConfig.Current.GetCoinByLevelDifficulty(Difficulty));
        if (Look == Look.Normal) return Row(8, Heading(LocalizationTerms.General.Utils.LevelReward).OneLine(), Space(6), Icon("coin", 50), Text(coins).Sized(Theme.Heading).OneLine()).Named("reward");
        return Row(-26,
            Icon("emblem" + Look.Ending, 92),
            DifficultyTag.Of(Look, Row(8, Icon("coin", 46), WhiteText(coins, Theme.Heading, Look.Outline))).Size(250, 76)).Named("reward");
    }

    IEnumerable<TargetItem> Targets() => level.levelTargetModel?.TargetItems?.Take(MostTargets) ?? [];

    Component Target(TargetItem target)
    {
        var colour = CoreTypeHelper.IsSolidColorType(target.Type) ? (MatchType)(target.Type - ItemType.SolidColorYellow) : target.Color;
        return Layers(Icon(Run.Get<SpriteContainer>().GetSpriteByType(target.Type, colour), 118),
            Text(Digits(target.Count)).Sized(54).Coloured(Theme.White, Theme.Ink).OneLine().At(1, 1, 8, 24)).Size(118, 118);
    }

    Component MakeSlot(PreLevelBooster booster, bool isPicked)
    {
        var part = BoosterSlot.Make(booster, level.levelNumber, Look, SlotTapped, out var slot);
        slot.IsPicked = isPicked;
        slots.Add(slot);
        return part;
    }

    void SlotTapped(BoosterSlot slot)
    {
        if (gifts.Flights.Any) return;
        if (!slot.IsOpen)
        {
            foreach (var other in slots) other.Tip.Hide();
            slot.Tip.Show();
        }
        else if (slot.Booster.IsEndless) return;
        else if (slot.Booster.Stock <= 0) OfferPack(slot.Booster);
        else slot.IsPicked = !slot.IsPicked;
    }

    void OfferPack(PreLevelBooster booster)
    {
        reports.PackOffered();
        var (count, coins) = booster.Pack;
        var notice = MainContainer.PopupManager.ShowDialog<PurchaseNoticePopup>(PurchaseNoticePopup.Path);
        notice.Config(booster.Name, booster.Picture, Kit.Times(count), BoosterUnlock.WordsOf(booster.Reward), coins);
        notice.OnButtonClicked = () => Purchase.Buy(notice, PurchasePageName.PreMatch, new(booster.Reward, count), coins, reports.PlaceName);
    }

    void RequestAndShowAd()
    {
        var reward = offered!.Reward;
        if (!gifts.Flights.Any) new LevelStartAdvController().Watch(() => TakeOffer(new(reward, 1)));
    }

    void TakeOffer(RewardItem booster)
    {
        MainContainer.OwedRewards.Owe(PanelReports.Film, booster).CreditAll();
        reports.FilmWatched(booster);
        if (IsClosing || IsGone) return;
        SlotOf(booster.Type).IsPicked = true;
        Run.Get<BoosterOffer>().Take();
        offered = null;
        Rebuild();
        Begin(PlaySoon());
    }

    /// <summary>To look at the flight: ten rockets that bring nothing.</summary>
    public void TestAnimation() => gifts.Start(10, () => SlotOf(RewardType.Rocket).Place, Run.Get<Pictures>().Of("rocket"), () => { });

    BoosterSlot SlotOf(RewardType reward) => slots.First(slot => slot.Booster.Reward == reward);

    /// <summary>The player sees what they have got, and the level begins by itself.</summary>
    IEnumerator<Wait> PlaySoon()
    {
        using (gifts.Flights.Hold(this)) yield return Wait.Seconds(.5);
        StartCurrentLevel();
    }

    void ShowUnlock(BoosterUnlock unlock)
    {
        var popup = MainContainer.PopupManager.ShowDialog<BoosterUnlockPopup>(BoosterUnlockPopup.Path);
        popup.Unlock = unlock;
        popup.OnButtonClicked = () => GiveGift(unlock);
    }

    /// <summary>Owed from the moment of the tap; each piece is credited as it lands.</summary>
    void GiveGift(BoosterUnlock unlock)
    {
        reports.Unlocked(unlock);
        unlock.IsShown = true;
        var debt = MainContainer.OwedRewards.Owe(PanelReports.UnlockGift, new RewardItem(unlock.Reward, BoosterUnlock.Gift));
        if (unlock.IsTool) debt.CreditAll();
        else gifts.Start(BoosterUnlock.Gift, () => SlotOf(unlock.Reward).Place, Run.Get<Pictures>().Of(unlock.Picture), () => debt.Credit(unlock.Reward, 1));
    }

    public void StartCurrentLevel()
    {
        if (gifts.Flights.Any || IsClosing) return;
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
        reports.PlayTapped(level.levelNumber, IsFromTutorial);
        IsClosing = true;
        MiniTweenController.FireTween(MiniTweenType.Exit, ignoreDelay: false);
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        CoreContainer.GameLevelController.LevelTypeData = IsFromEndTournament ? LevelType.EndLevelTournament : LevelType.Standard;
        Run.Get<LevelSockets>().PlayChosen.Tell(this);
        OnPlay(level, slots.Where(slot => slot.IsChosen).Select(slot => slot.Booster.Item).ToHashSet());
    }

    public override void CloseSelf()
    {
        if (!IsFromTutorial && !gifts.Flights.Any) base.CloseSelf();
    }
}
