using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Toranj, the main character, stands beside the board and reacts to the game: she is happy when targets are collected, and worried when
/// few moves are left.
/// </summary>
public sealed class LevelCharacter(LevelManager level, Grid grid) : Component
{
    const float FeetBelow = 340, Width = 270, Height = 340;

    /// <summary>Held while an expression plays.</summary>
    readonly Busy expressions = new("feelings");
    Puppet puppet = null!;
    AnimationPlayback? acknowledgement;

    /// <summary>Creates Toranj in the corner. She is visible down to the waist, the rest is below the edge of the screen.</summary>
    public static Puppet CreatePuppet(SceneObject corner) =>
        new SceneObject("girl", corner) { Position = new(0, -FeetBelow, 0) }.Add(new Puppet("toranj"));

    /// <summary>Places a component in the lower left corner, right at the edge, because the widest boards leave no more space.</summary>
    public static T PlaceInCorner<T>(T part) where T : Component => part.Size(Width, Height).FromLeft(0, 1, 0);

    protected override void Created()
    {
        puppet = CreatePuppet(Object);
        puppet.Play("idle", loop: true);
    }

    protected override void Enabled()
    {
        grid.Cheered += OnCheered;
        grid.TapAccepted += CheckSadAndFearExpressions;
    }

    protected override void Disabled()
    {
        grid.Cheered -= OnCheered;
        grid.TapAccepted -= CheckSadAndFearExpressions;
    }

    void OnCheered() => HappyExpression();

    public void HappyExpression(bool force = false) => PlayExpression("happy", seconds: 1.9, force);
    public void VictoryExpression(bool force = false) => PlayExpression("victory", seconds: 3.06, force);

    void CheckSadAndFearExpressions(Cell tappedCell)
    {
        if (grid.ChainManager.ChainOf(tappedCell) == null) return;  // only a tapped group worries her
        if (level.MoveCount is 4 or 5) PlayExpression("sad", seconds: 3.4, force: false);
        else if (level.MoveCount <= 3) PlayExpression("fear", seconds: 13.38, force: false, then: "z_Fear2");
    }

    /// <param name="force">Plays the expression even if another one hasn't ended.</param>
    /// <param name="then">The animation that follows, in a loop.</param>
    void PlayExpression(string name, double seconds, bool force, string then = "idle")
    {
        if (expressions.Any && !force) return;
        Begin(PlayAndWait(name, seconds, then));
    }

    IEnumerator<Wait> PlayAndWait(string name, double seconds, string then)
    {
        using var playing = expressions.Hold(this);
        puppet.Play(name, loop: false);
        puppet.Queue(then, loop: true);
        yield return Wait.Seconds(seconds);
    }

    /// <summary>Called when the player taps Toranj.</summary>
    public void AcknowledgementExpression()
    {
        if (expressions.Any) return;
        if (acknowledgement is { IsOver: false }) return;
        acknowledgement = puppet.Play("acknowledgement", loop: false);
        puppet.Queue("idle", loop: true);
    }
}
