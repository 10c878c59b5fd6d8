namespace Wemble.Ui;

/// <summary>Keeps a label saying what time is left. It asks twice a second, also while the game's own time stands still.</summary>
/// <param name="timeUp">Told once, also when the time was up from the start; again only after there was time again.</param>
public sealed class Countdown(Label label, Func<string> words, Func<bool>? isUp = null, Action? timeUp = null) : Component
{
    const double AskSeconds = .5;

    double askAt;
    bool wasUp;

    protected override void Enabled() => askAt = 0;
    protected override void Started() => label.Text = words();

    protected override void LateFrame()
    {
        if (Clock.Real < askAt) return;
        askAt = Clock.Real + AskSeconds;
        label.Text = words();
        bool before = wasUp;
        wasUp = isUp?.Invoke() ?? false;
        if (wasUp && !before) timeUp?.Invoke();
    }
}
