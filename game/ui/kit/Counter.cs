namespace Wemble.Ui;

/// <summary>A number with its picture, at the edge of a screen. What is won flies to the picture.</summary>
public sealed class Counter(Component icon, Label number) : Component
{
    public Component Icon { get; } = icon;
    public Label Number { get; } = number;

    /// <summary>Something has arrived.</summary>
    public void Bump()
    {
        Icon.Object.StopMotion(this, complete: true);
        Icon.Object.Punch(new(.25f, .25f, 0), .3, swings: 2).Named(this);
    }
}
