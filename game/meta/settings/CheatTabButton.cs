using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The game's name in the settings. It looks like no button, and only six quick taps open what is hidden behind it.</summary>
sealed class CheatTabButton : Component
{
    const int RequiredTapCount = 6;
    const double ResetTime = .5;

    double lastTap;
    int tapCount;

    public static Component Logo(float size)
    {
        var logo = Kit.Logo(size).Named("logo");
        return logo.Tap(logo.Object.Add(new CheatTabButton()).Count);
    }

    void Count()
    {
        tapCount = Clock.Real - lastTap > ResetTime ? 1 : tapCount + 1;
        lastTap = Clock.Real;
        if (tapCount < RequiredTapCount) return;
        tapCount = 0;
        if (MetaContainer.MetaGameController == null || Run.Get<DebugSockets>().CodeDialog.Ask().FirstOrDefault() is not { } show) return;
        var settings = Object.FindAbove<BasePopup>()!;
        settings.OnClose += show;
        settings.CloseSelf();
    }
}
