using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// The counters, icons and buttons in front of the map, with the button that starts the next level. They slide out of the screen while a
/// dialog is open.
/// </summary>
public sealed class MetaHudPanel : View
{
    const float VerticalSlide = 260, SidewaysSlide = 560;
    const float NewTaskCardX = 280, NewTaskCardY = 204, TaskButtonSide = 150, ButtonGap = 20;
    const double SlideSeconds = .3, SecondsUntilShown = .2;

    readonly MetaInventory inventory = MainContainer.MetaInventory;
    LayersBox bottom = null!;
    IconSide startSide = null!, endSide = null!;
    Component top = null!, play = null!;

    /// <summary>How far the panel has slid out of the screen. 0: it is in its place; 1: it is hidden.</summary>
    float hiddenShare;

    /// <summary>Whether the panel is shown or slides into the screen.</summary>
    public bool IsShown { get; private set; } = true;

    /// <summary>Whether any of the panel is visible. It is also true while the panel slides out.</summary>
    public bool IsInView => hiddenShare < 1;

    /// <summary>How far the icons reach into the screen, on the side where they reach farther. 0 until the panel is built.</summary>
    public float IconsReach => top == null ? 0 : Math.Max(startSide.Reach, endSide.Reach);

    /// <summary>Raised when the panel has slid back into the screen.</summary>
    public event Action OnShowAnimationFinished = () => { };

    public Counter Stars { get; private set; } = null!;
    public Component TaskButton { get; private set; } = null!;

    protected override void Created() => MetaContainer.MetaHudPanel = this;

    protected override void Started()
    {
        MainContainer.PopupManager.OnDialogStateUpdated += OnPopupStateUpdated;
        inventory.LastLevelUpdated += LastLevelUpdate;
    }

    protected override void Destroyed()
    {
        if (MainContainer.PopupManager is { } popups) popups.OnDialogStateUpdated -= OnPopupStateUpdated;
        inventory.LastLevelUpdated -= LastLevelUpdate;
    }

    /// <summary>The Enter key taps the play button. The tap has no effect if something covers the button.</summary>
    protected override void Frame()
    {
        var keys = Run.Get<Keys>();
        if (!keys.WentDown(EditKey.Enter) || !IsShown || MainContainer.PopupManager.IsAnyDialogActive()) return;
        bool wasTapped = new Hand(Run).TryTap(play.Object.Find<TapArea>()!);
        if (wasTapped) keys.Consume(EditKey.Enter);  // nothing else reacts to the key in this frame
    }

    protected override Component Build()
    {
        var sockets = Run.Get<MapSockets>();
        Stars = StarViewController.Make().Tap(ShowTaskDialog);
        top = Layers(
            Row(Theme.Gap * 2,
                Stars,
                HeartCounter(),
                CoinButton()).Holding([.. sockets.Counters.GetAll()]).At(0, 0, Theme.Margin + 10, Theme.Margin),
            IconButton("icon-settings", ShowSettingPopup)
                .Holding(Badge(AppSettingPref.GetHudSettingButtonNewNotifications, size: 40).At(1, 0, 12, -12))
                .At(1, 0, -Theme.Margin, Theme.Margin - 6)).Fill();
        var cornerIcons = CornerIcons([.. sockets.CornerIcons.GetAll(), OtherGamesButton()]);
        top.Holding(cornerIcons.At(1, 0, -Theme.Margin - 92 - Theme.Inner, Theme.Margin - 6));
        startSide = IconSide.Of(sockets.StartIcons.GetAll(), isAtEnd: false);
        endSide = IconSide.Of(sockets.EndIcons.GetAll(), isAtEnd: true);
        bottom = Layers(
            TaskButton = Part("tasks", new TaskButton()).At(0, 1, Theme.Margin, -Theme.Margin),
            RefreshingIcons(Row(ButtonGap, [.. sockets.MapButtons.GetAll()]))
                .At(0, 1, Theme.Margin + TaskButtonSide + ButtonGap, -Theme.Margin),
            play = PlayButton().At(1, 1, -Theme.Margin, -Theme.Margin)).Fill();
        Place();
        return Layers(startSide, endSide, top, bottom).Fill();
    }

    /// <summary>Makes a button for <see cref="MapSockets.MapButtons"/>.</summary>
    public static Button MapButton(string picture, Action tapped) => IconButton(picture, tapped, ButtonLook.Slot, size: 124);

    /// <param name="icons">The first one stands next to the settings button.</param>
    static Component CornerIcons(Component?[] icons)
    {
        foreach (var icon in icons.OfType<MapIcon>()) icon.IsInCorner = true;
        return RefreshingIcons(Row(Theme.Inner, [.. Enumerable.Reverse(icons)]));
    }

    /// <summary>Lets the icons of a row update themselves regularly.</summary>
    static RowBox RefreshingIcons(RowBox row)
    {
        row.Object.Add<IconRefresher>();
        return row;
    }

    Component CoinButton() => Counter("coin", () => inventory.CurrentCoin, ShowShopPopup).Tap(ShowShopPopup).Named("coins")
        .Holding(Each(Run.Get<MapSockets>().CoinBadges.GetAll(), badge => badge.At(1, 0, 26, -16)));

    Button? OtherGamesButton() => OtherGamesDataRepository.Current.OtherGamesInfos is [var first, ..]
        ? IconButton(first.IconImage, ShowOtherGamesPopup, ButtonLook.Slot, size: MapIcon.CornerSide).Named("other-games") : null;

    Component HeartCounter() => Counter(
        HeartIcon(),
        Text("").Shows(() => MainContainer.GameHeartController?.TimerSeconds, _ => GameHeartController.CounterText),
        ShowHeartPopup).Tap(ShowHeartPopup).Named("hearts");

    /// <summary>A heart with the number of hearts on it, or ∞ while hearts are unlimited.</summary>
    Component HeartIcon() => Layers(
        Icon("heart", 74),
        WhiteText("", 32, ButtonLook.Danger.Outline).Shows(
            () => inventory.HeartInfinitActive ? int.MaxValue : inventory.Heart,
            hearts => hearts == int.MaxValue ? "∞" : Digits(hearts)).Pad(0, 0, 0, 8));

    Button PlayButton()
    {
        int nextLevel = inventory.LastLevel;  // the last level that the player has reached is the one to play next
        var levelModel = nextLevel <= Run.Get<MetaDataRepository>().MaxLevel ? Run.Get<LevelSource>().Find(nextLevel) : null;
        bool canPlay = levelModel != null;
        var look = Look.Of(levelModel?.UiDifficulty ?? DifficultyUi.Normal);
        string caption = canPlay
            ? $"{LocalizationTerms.General.Utils.Level} {Digits(nextLevel)}"
            : LocalizationTerms.General.Utils.ComingSoon;

        // If there is no next level, the button is grey. A tap then opens a dialog that says that more levels are coming.
        var texts = Column(-12, Text(LocalizationTerms.General.Utils.Play).Sized(72), Text(caption).Sized(38)).Pad(0, 12, 0, 0);
        var button = Button(texts, ShowLevelStart, canPlay ? ButtonLook.Play(look) : ButtonLook.Resting).Size(410, 164).Named("play");

        // Hard levels have an emblem in the corner of the button.
        var emblem = look == Look.Normal ? null : Icon($"emblem{look.Ending}", 104).At(0, 0, -26, -34);
        return button.Holding(emblem);
    }

    void LastLevelUpdate(int level) => Rebuild();  // the play button shows the next level

    void OnPopupStateUpdated(int popupCount)
    {
        bool shouldShow = popupCount == 0;
        if (shouldShow != IsShown && !IsScenePlaying) SlideInOrOut(shouldShow);
    }

    /// <summary>Scenes open dialogs too. The panel stays hidden when such a dialog closes.</summary>
    static bool IsScenePlaying =>
        MetaContainer.ScenarioPlayer?.Playing != null || MetaContainer.PreviewFeatureModel is { IsPreviewOpen: true };

    public void Show() => JumpTo(shown: true);
    public void Hide() => JumpTo(shown: false);

    void JumpTo(bool shown)
    {
        Object.StopMotion(this);
        IsShown = shown;
        hiddenShare = shown ? 0 : 1;
        Place();
    }

    /// <summary>Does nothing while a dialog is open, because the panel is shown anyway when the dialog closes.</summary>
    public void ShowHUDWithAnimation()
    {
        if (!MainContainer.PopupManager.IsAnyDialogActive()) SlideInOrOut(shown: true);
    }

    public void HideHUDWithAnimation() => SlideInOrOut(shown: false);

    void SlideInOrOut(bool shown)
    {
        IsShown = shown;
        Object.StopMotion(this);
        Object.Animate(() => hiddenShare, SetHiddenShare, shown ? 0 : 1, SlideSeconds)
            .With(shown ? Ease.OutCubic : Ease.InQuad)
            .Named(this);
        if (shown) Object.Later(SecondsUntilShown, OnShowAnimationFinished).Named(this);  // the panel has nearly reached its place by then
    }

    void SetHiddenShare(double share)
    {
        hiddenShare = (float)share;
        Place();
    }

    void Place()
    {
        if (top == null) return;  // the panel isn't built yet
        top.Layout().Offset = new(0, -hiddenShare * VerticalSlide);
        startSide.Layout().Offset = new(-hiddenShare * SidewaysSlide, 0);
        endSide.Layout().Offset = new(hiddenShare * SidewaysSlide, 0);
        // The lower part moves further, because the card of a new task may stand above the buttons.
        bottom.Layout().Offset = new(0, hiddenShare * (VerticalSlide + NewTaskCardY));
    }

    /// <summary>Adds the card of a new task above the bottom buttons. The caller removes it.</summary>
    public NewTaskItem AddNewTaskItm(TaskModel task, Action tapped)
    {
        TaskReports.CardShown(task);
        return bottom.AddPart(() => NewTaskItem.Make(task, tapped).At(0, 1, NewTaskCardX, -NewTaskCardY));
    }

    public void ShowLevelStart() => MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
    public void ShowTaskDialog() => StoryFlow.ShowPopupTaskManager();
    public void ShowHeartPopup() => MainContainer.PopupManager.ShowDialog<HeartPopup>(HeartPopup.Path);
    public void ShowOtherGamesPopup() => MainContainer.PopupManager.ShowDialog<OtherGamesPopup>(OtherGamesPopup.Path);
    public void ShowSettingPopup() => MainContainer.PopupManager.ShowDialog<SettingPopup2>(SettingPopup2.Path);

    public void ShowShopPopup()
    {
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerCoinTap, GameAnalytics.LocationMap);
        ShopBundlePopup.ShowWithChecked(onFinished: null, PurchasePageName.MetaSpecialIcon);
    }
}
