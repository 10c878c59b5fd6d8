namespace Wemble.Ui;

/// <summary>A number with a picture at the edge of the screen, such as the player's coins. Rewards fly to the picture.</summary>
public sealed class Counter(Component icon, Label number) : Component
{
    public Component Icon { get; } = icon;
    public Label Number { get; } = number;

    /// <summary>Makes the picture larger for a moment, because the number changes.</summary>
    public void Bump()
    {
        Icon.Object.StopMotion(this, complete: true);
        Icon.Object.Punch(new(.25f, .25f, 0), .3, swings: 2).Named(this);
    }
}
