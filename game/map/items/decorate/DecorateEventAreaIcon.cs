using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Map;

/// <summary>
/// The button that opens the screen for decorating. It is shown only in the town, after the player has won the first decoration. A
/// tutorial explains it once, as soon as nothing else happens on the map.
/// </summary>
sealed class DecorateEventAreaIcon : LayersBox
{
    const double TutorialDelay = .3;

    Component button = null!;

    /// <summary>The last time at which the tutorial couldn't start.</summary>
    double lastBusyTime;

    static bool IsButtonVisible => EventMapItemPrefs.IsActivated && ActiveMapStorage.CurrentActiveMap == MapSwitchLoader.Town;

    static bool IsMapQuiet
    {
        get
        {
            bool areIconsShown = MetaContainer.MetaHudPanel is { IsShown: true };
            if (!areIconsShown) return false;
            bool isMapSeen = MetaContainer.MetaGameController is { IsMapSeen: true };
            if (!isMapSeen) return false;
            var state = MetaContainer.MetaStateModel;
            if (state.IsMetaShowingPopup || !state.IsMetaPopupWrapperDone) return false;
            if (state.IsMetaCurrentlyBusyWithStartUpTasks()) return false;
            return Spotlight.Shown == null;
        }
    }

    public static Component Make()
    {
        var icon = Parts.Part("decorating", new DecorateEventAreaIcon());
        icon.button = MetaHudPanel.MapButton("icon-decorate", OpenDecorating).Named("decorate");
        icon.button.Object.Active = IsButtonVisible;
        return icon.Holding(icon.button);
    }

    static void OpenDecorating() => MainContainer.PopupManager.ShowDialog<DecorateCanvasBehavior>(DecorateCanvasBehavior.Path);

    protected override void Frame()
    {
        button.Object.Active = IsButtonVisible;

        // Show the tutorial about this button once, when nothing else has happened on the map for a moment.
        bool canShowTutorial = IsButtonVisible && !EventMapItemPrefs.IsTutorialShown && IsMapQuiet;
        if (!canShowTutorial)
        {
            lastBusyTime = Clock.Time;
            return;
        }
        if (Clock.Time - lastBusyTime < TutorialDelay) return;
        EventMapItemPrefs.IsTutorialShown = true;
        Run.Get<Prefs>().Save();
        Run.Get<MapLessons>().ShowEventMapItem(button, OpenDecorating);
    }
}
