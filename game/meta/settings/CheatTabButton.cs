using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// The game's logo in the settings. Six quick taps on it close the settings and open the dialog for cheat codes, if this build has one.
/// </summary>
sealed class CheatTabButton : Component
{
    const int RequiredTapCount = 6;
    const double MaxSecondsBetweenTaps = .5;

    double lastTapTime;
    int tapCount;

    public static Component Logo(float size)
    {
        var logo = Kit.Logo(size).Named("logo");
        return logo.Tap(logo.Object.Add(new CheatTabButton()).OnTapped);
    }

    void OnTapped()
    {
        bool isQuickTap = Clock.Real - lastTapTime <= MaxSecondsBetweenTaps;
        tapCount = isQuickTap ? tapCount + 1 : 1;
        lastTapTime = Clock.Real;
        if (tapCount < RequiredTapCount) return;

        tapCount = 0;
        if (MetaContainer.MetaGameController == null) return;  // the map isn't open, and the dialog for codes is only shown there
        var showCodeDialog = Run.Get<DebugSockets>().CodeDialog.GetAll().FirstOrDefault();
        if (showCodeDialog == null) return;
        var settings = Object.FindAbove<BasePopup>()!;
        settings.OnClose += showCodeDialog;
        settings.CloseSelf();
    }
}
