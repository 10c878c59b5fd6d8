namespace Wemble.Ui;

/// <summary>
/// Updates a label that shows the time left. It does so twice a second in real time, so the label also changes while the game is paused.
/// </summary>
/// <param name="checkTimeUp">Tells whether the time is up.</param>
/// <param name="onTimeUp">
/// Called once when the time is up, even if it was up from the start. Called again only if there was time left in between.
/// </param>
public sealed class Countdown(Label label, Func<string> getText, Func<bool>? checkTimeUp = null, Action? onTimeUp = null) : Component
{
    const double SecondsBetweenUpdates = .5;

    double nextUpdateAt;
    bool isTimeUp;

    protected override void Enabled() => nextUpdateAt = 0;
    protected override void Started() => label.Text = getText();

    protected override void LateFrame()
    {
        if (Clock.Real < nextUpdateAt) return;
        nextUpdateAt = Clock.Real + SecondsBetweenUpdates;
        label.Text = getText();
        bool wasTimeUp = isTimeUp;
        isTimeUp = checkTimeUp?.Invoke() ?? false;
        if (isTimeUp && !wasTimeUp) onTimeUp?.Invoke();
    }
}
