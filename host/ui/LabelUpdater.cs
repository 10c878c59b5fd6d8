namespace Wemble.Host;

/// <summary>Keeps a label saying what a value is now.</summary>
sealed class LabelUpdater<T>(Label label, Func<T> value, Func<T, string> words) : Component
{
    T? said;
    bool hasSaid;

    protected override void Started() => Say();
    protected override void LateFrame() => Say();

    void Say()
    {
        var now = value();
        if (hasSaid && EqualityComparer<T>.Default.Equals(now, said)) return;
        said = now;
        hasSaid = true;
        label.Text = words(now);
    }
}
