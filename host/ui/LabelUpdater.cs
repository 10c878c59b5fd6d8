namespace Wemble.Host;

/// <summary>Reads a value in every frame, and changes the text of a label when the value has changed.</summary>
sealed class LabelUpdater<T>(Label label, Func<T> value, Func<T, string> toText) : Component
{
    T? shownValue;
    bool hasShown;

    protected override void Started() => Update();
    protected override void LateFrame() => Update();

    void Update()
    {
        var current = value();
        if (hasShown && EqualityComparer<T>.Default.Equals(current, shownValue)) return;
        shownValue = current;
        hasShown = true;
        label.Text = toText(current);
    }
}
