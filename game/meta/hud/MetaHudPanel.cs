using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>What lies in front of the map: counters, settings, and the button that starts the next level. It gives way to dialogs.</summary>
public sealed class MetaHudPanel : View
{
    const float Beyond = 260, BesideIcons = 280, AboveButtons = 204, BeyondSide = 560, TaskSide = 150, ButtonGap = 20;
    const double SlideSeconds = .3, ShownAfter = .2;

    readonly MetaInventory inventory = MainContainer.MetaInventory;
    ClimbingNumber coins = null!;
    LayersBox bottom = null!;
    Component top = null!, startSide = null!, endSide = null!, play = null!;

    /// <summary>0: in its place; 1: beyond the edges.</summary>
    float away;

    public bool IsShown { get; private set; } = true;

    /// <summary>Also on its way in or out.</summary>
    public bool IsInView => away < 1;

    /// <summary>The way back into view has ended.</summary>
    public event Action OnShowAnimationFinished = () => { };

    public Counter Stars { get; private set; } = null!;
    public Component TaskButton { get; private set; } = null!;

    protected override void Created()
    {
        MetaContainer.MetaHudPanel = this;
        coins = Object.Add(new ClimbingNumber(() => inventory.CurrentCoin));
    }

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

    /// <summary>Enter stands for a tap on Play: whatever covers the button stops it too.</summary>
    protected override void Frame()
    {
        var keys = Run.Get<Keys>();
        if (!keys.WentDown(EditKey.Enter) || !IsShown || MainContainer.PopupManager.IsAnyDialogActive()) return;
        if (new Hand(Run).TryTap(play.Object.Find<TapArea>()!)) keys.Take(EditKey.Enter);
    }

    protected override Component Build()
    {
        Stars = StarViewController.Make().Tap(ShowTaskDialog);
        top = Layers(
            Row(Theme.Gap * 2,
                Stars,
                Counter(Hearts(), Text("").Shows(() => MainContainer.GameHeartController?.TimerSeconds, _ => GameHeartController.CounterText), ShowHeartPopup).Tap(ShowHeartPopup).Named("hearts"),
                CoinButton()).Holding([.. Run.Get<MapSockets>().Counters.Ask()]).At(0, 0, Theme.Margin + 10, Theme.Margin),
            IconButton("icon-settings", ShowSettingPopup).Holding(Badge(CountNewSettings, size: 40).At(1, 0, 12, -12)).At(1, 0, -Theme.Margin, Theme.Margin - 6)).Fill();
        var icons = Run.Get<MapSockets>();
        top.Holding(Corner([.. icons.CornerIcons.Ask(), OtherGamesButton()]).At(1, 0, -Theme.Margin - 92 - Theme.Inner, Theme.Margin - 6));
        startSide = IconSide.Of(icons.OfferIcons.Ask(), isAtEnd: false);
        endSide = IconSide.Of(icons.LeftIcons.Ask(), isAtEnd: true);
        bottom = Layers(
            TaskButton = Part("tasks", new TaskButton()).At(0, 1, Theme.Margin, -Theme.Margin),
            Watched(Row(ButtonGap, [.. icons.MapButtons.Ask()])).At(0, 1, Theme.Margin + TaskSide + ButtonGap, -Theme.Margin),
            play = PlayButton().At(1, 1, -Theme.Margin, -Theme.Margin)).Fill();
        Place();
        return Layers(startSide, endSide, top, bottom).Fill();
    }

    /// <summary>A cream button for <see cref="MapSockets.MapButtons"/>.</summary>
    public static Button MapButton(string picture, Action tapped) => IconButton(picture, tapped, ButtonLook.Slot, size: 124);

    /// <param name="icons">From the settings inward.</param>
    static Component Corner(Component?[] icons)
    {
        foreach (var icon in icons.OfType<MapIcon>()) icon.IsInCorner = true;
        return Watched(Row(Theme.Inner, [.. Enumerable.Reverse(icons)]));
    }

    static RowBox Watched(RowBox row)
    {
        row.Object.Add<IconWatch>();
        return row;
    }

    Component CoinButton() => Counter("coin", () => coins.Now).Tap(ShowShopPopup).Named("coins")
        .Holding(Each(Run.Get<MapSockets>().CoinBadges.Ask(), badge => badge.At(1, 0, 12, -12)));

    Button? OtherGamesButton() => OtherGamesDataRepository.Current.OtherGamesInfos is [var first, ..]
        ? IconButton(first.IconImage, ShowOtherGamesPopup, ButtonLook.Slot, size: MapIcon.CornerSide).Named("other-games") : null;

    Component Hearts() => Layers(
        Icon("heart", 74),
        WhiteText("", 32, ButtonLook.Danger.Outline).Shows(() => inventory.HeartInfinitActive ? int.MaxValue : inventory.Heart, hearts => hearts == int.MaxValue ? "∞" : Digits(hearts)).Pad(0, 0, 0, 8));

    static int CountNewSettings() => AppSettingPref.GetHudSettingButtonNewNotifications() ? 1 : 0;

    Button PlayButton()
    {
        int level = inventory.LastLevel;
        var next = level <= Run.Get<MetaDataRepository>().MaxLevel ? Run.Get<LevelSource>().Find(level) : null;
        bool isThere = next != null;
        var look = Look.Of(next?.UiDifficulty ?? DifficultyUi.Normal);
        string words = isThere ? $"{LocalizationTerms.General.Utils.Level} {Digits(level)}" : LocalizationTerms.General.Utils.ComingSoon;
        return Button(Column(-12, Text(LocalizationTerms.General.Utils.Play).Sized(72), Text(words).Sized(38)).Pad(0, 12, 0, 0), ShowLevelStart,
            isThere ? ButtonLook.Play(look) : ButtonLook.Resting).Size(410, 164).Named("play")
            .Holding(look == Look.Normal ? null : Icon($"emblem{look.Ending}", 104).At(0, 0, -26, -34));
    }

    void LastLevelUpdate(int level) => Rebuild();

    void OnPopupStateUpdated(int popupCount)
    {
        if (popupCount > 0 == IsShown && !IsInScene) MoveTo(popupCount == 0);
    }

    /// <summary>A picker or a name dialog that closes there does not bring it back.</summary>
    static bool IsInScene => MetaContainer.ScenarioPlayer?.Playing != null || MetaContainer.PreviewFeatureModel is { IsAssigned: true };

    public void Show() => JumpTo(shown: true);
    public void Hide() => JumpTo(shown: false);

    void JumpTo(bool shown)
    {
        Object.StopMotion(this);
        (IsShown, away) = (shown, shown ? 0 : 1);
        Place();
    }

    /// <summary>While a dialog is open it comes when that closes.</summary>
    public void ShowHUDWithAnimation()
    {
        if (!MainContainer.PopupManager.IsAnyDialogActive()) MoveTo(shown: true);
    }

    public void HideHUDWithAnimation() => MoveTo(shown: false);

    void MoveTo(bool shown)
    {
        IsShown = shown;
        Object.StopMotion(this);
        Object.Value(() => away, v => { away = (float)v; Place(); }, shown ? 0 : 1, SlideSeconds).With(shown ? Ease.OutCubic : Ease.InQuad).Named(this);
        if (shown) Object.Later(ShownAfter, OnShowAnimationFinished).Named(this);
    }

    void Place()
    {
        if (top == null) return;  // a scene has begun before the first frame
        top.Seat().Offset = new(0, -away * Beyond);
        startSide.Seat().Offset = new(-away * BeyondSide, 0);
        endSide.Seat().Offset = new(away * BeyondSide, 0);
        bottom.Seat().Offset = new(0, away * (Beyond + AboveButtons));  // a card may lie above the buttons
    }

    /// <summary>It slides in above the bottom row, clear of the icons at the side. Who adds it takes it away.</summary>
    public NewTaskItem AddNewTaskItm(TaskModel task, Action tapped)
    {
        TaskReports.CardShown(task);
        NewTaskItem card = null!;
        bottom.Add(() => [card = NewTaskItem.Make(task, tapped).At(0, 1, BesideIcons, -AboveButtons)]);
        return card;
    }

    public void ShowLevelStart() => MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
    public void ShowTaskDialog() => StoryFlow.ShowPopupTaskManager();
    public void ShowHeartPopup() => MainContainer.PopupManager.ShowDialog<HeartPopup>(HeartPopup.Path);
    public void ShowOtherGamesPopup() => MainContainer.PopupManager.ShowDialog<OtherGamesPopup>(OtherGamesPopup.Path);
    public void ShowSettingPopup() => MainContainer.PopupManager.ShowDialog<SettingPopup2>(SettingPopup2.Path);

    public void ShowShopPopup()
    {
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerCoinTap, GameAnalytics.LocationMap);
        ShopBundlePopup.ShowWithChecked(null, PurchasePageName.MetaSpecialIcon);
    }
}
