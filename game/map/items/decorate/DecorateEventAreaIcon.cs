using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Map;

/// <summary>The button that begins decorating: in the town, once the story has given something. Its lesson waits for a quiet map.</summary>
sealed class DecorateEventAreaIcon : LayersBox
{
    const double LessonAfter = .3;

    Component button = null!;
    double busyAt;

    static bool IsThere => EventMapItemPrefs.IsActivated && ActiveMapStorage.CurrentActiveMap == MapSwitchLoader.Town;

    bool IsMapQuiet => MetaContainer.MetaHudPanel is { IsShown: true } && MetaContainer.MetaGameController is { IsMapSeen: true }
        && MetaContainer.MetaStateModel is { IsMetaShowingPopup: false, IsMetaPopupWrapperDone: true } state && !state.IsMetaCurrentlyBusyWithStartUpTasks()
        && Spotlight.Shown == null;

    public static Component Make()
    {
        var icon = Parts.Part("decorating", new DecorateEventAreaIcon());
        icon.button = MetaHudPanel.MapButton("icon-decorate", Decorate).Named("decorate");
        icon.button.Object.Active = IsThere;
        return icon.Holding(icon.button);
    }

    static void Decorate() => MainContainer.PopupManager.ShowDialog<DecorateCanvasBehavior>(DecorateCanvasBehavior.Path);

    protected override void Frame()
    {
        button.Object.Active = IsThere;
        if (!IsThere || EventMapItemPrefs.IsTutorialShown || !IsMapQuiet) busyAt = Clock.Time;
        if (Clock.Time - busyAt < LessonAfter) return;
        EventMapItemPrefs.IsTutorialShown = true;
        Run.Get<Prefs>().Save();
        Run.Get<MapLessons>().ShowEventMapItem(button, Decorate);
    }
}
