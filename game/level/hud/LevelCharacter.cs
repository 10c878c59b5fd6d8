using Wemble.Board;

namespace Wemble.Level;

/// <summary>Toranj stands beside the board: glad when something counts, worried when moves run out.</summary>
public sealed class LevelCharacter(LevelManager level, Grid grid) : Component
{
    const float FeetBelow = 340, Width = 270, Height = 340;
    readonly Busy feelings = new("feelings");
    Puppet girl = null!;
    AnimationPlayback? acknowledging;

    /// <summary>Her head and shoulders fill the corner of the screen; the rest of her stands below it.</summary>
    public static Puppet PutInto(SceneObject corner) =>
        new SceneObject("girl", corner) { Position = new(0, -FeetBelow, 0) }.Add(new Puppet("toranj"));

    /// <summary>Right at the edge: the widest board leaves her no more room.</summary>
    public static T InHerCorner<T>(T part) where T : Component => part.Size(Width, Height).FromLeft(0, 1, 0);

    protected override void Created()
    {
        girl = PutInto(Object);
        girl.Play("idle", loop: true);
    }

    protected override void Enabled()
    {
        grid.Cheered += Cheer;
        grid.Played += CheckSadAndFearExpressions;
    }

    protected override void Disabled()
    {
        grid.Cheered -= Cheer;
        grid.Played -= CheckSadAndFearExpressions;
    }

    void Cheer() => HappyExpression();

    public void HappyExpression(bool force = false) => Feel("happy", 1.9, force);
    public void VictoryExpression(bool force = false) => Feel("victory", 3.06, force);

    void CheckSadAndFearExpressions(Cell cell)
    {
        if (level.MoveCount is 4 or 5) Feel("sad", 3.4, force: false);
        else if (level.MoveCount <= 3) Feel("fear", 13.38, force: false, then: "z_Fear2");
    }

    /// <summary>A feeling has its time: only a strong one breaks in.</summary>
    void Feel(string name, double seconds, bool force, string then = "idle")
    {
        if (feelings.Any && !force) return;
        Begin(Show(name, seconds, then));
    }

    IEnumerator<Wait> Show(string name, double seconds, string then)
    {
        using var feeling = feelings.Hold(this);
        girl.Play(name, loop: false);
        girl.Queue(then, loop: true);
        yield return Wait.Seconds(seconds);
    }

    /// <summary>The player tapped her.</summary>
    public void AcknowledgementExpression()
    {
        if (feelings.Any || acknowledging is { IsOver: false }) return;
        acknowledging = girl.Play("acknowledgement", loop: false);
        girl.Queue("idle", loop: true);
    }
}
