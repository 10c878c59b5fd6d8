using System.Numerics;

namespace Wemble.Board;

public abstract partial class CellContent
{
    internal readonly Fall Fall = new();

    /// <summary>The top edge of the column that a new item falls into. See <see cref="HideAboveColumn"/>.</summary>
    float columnTop;

    public bool IsFalling => Fall.IsRunning;

    /// <summary>Whether a spawner has made the item and it hasn't landed yet.</summary>
    public bool SpawnRecently { get; internal set; }

    /// <summary>Lets the item fall to a position. An item that is falling already continues there without stopping in between.</summary>
    public void FallTo(Vector3 position) => Grid.FallManager.StartOrExtendFall(this, position);

    public void StopFall()
    {
        if (!IsFalling) return;
        Grid.FallManager.Stop(this);
        bool isHiddenAboveColumn = drawBlock.ClipArea != null;
        if (!isHiddenAboveColumn || CurrentCell == null) return;

        // Move the item into its cell, so that the player sees what happens to it.
        drawBlock.ClipArea = null;
        Object.Position = CurrentCell.Position;
    }

    public virtual void OnFallingStart() { }
    public virtual void OnFallAnimationEnd() { }

    /// <summary>Lets the item grow from nothing to its normal size, after a portal has moved it to another column.</summary>
    internal void GrowOutOfPortal()
    {
        Content.StopMotion();
        Content.Scale = Vector3.Zero;
        Content.Angle = 0;
        Content.ScaleTo(1, .13);
    }

    internal void Land()
    {
        SpawnRecently = false;
        OnFallAnimationEnd();
        Squash(depth: .05f + .12f * Fall.LandingVelocity / Fall.MaximumVelocity);
        LeaveIfOnExit();
    }

    /// <summary>Lets the item bounce like a soft ball when it lands: it gets flat, then a little too high, and then normal again.</summary>
    /// <param name="depth">How strong the bounce is, for example .05 after a short fall and .17 after a long one.</param>
    void Squash(float depth)
    {
        if (Content.IsMoving()) return;
        const float ground = -.5f;  // the lower edge of the item's cell
        float centreAboveGround = ContentOffset.Y - ground;
        Content.Animate(0, 1, .24, progress =>
        {
            float flatness = depth * BounceAt(progress);  // below 0 while the item is too high
            Content.Scale = new(1 + flatness * .6f, 1 - flatness, 1);
            Content.Position = ContentOffset - new Vector3(0, flatness * centreAboveGround, 0);  // its lower edge stays on the ground
        }).With(Ease.Linear);
    }

    /// <summary>
    /// The curve of a bounce. At progress .2 it is .8, and the item is flat. At .6 it is -.4, and the item is too high. At 1 it is 0, and
    /// the item is normal again.
    /// </summary>
    static float BounceAt(double progress) => (float)(Math.Sin(progress * 2.5 * Math.PI) * (1 - progress));

    /// <summary>
    /// Hides the part of a new item that is above the top edge of its column, as if it came from behind the board's frame.
    /// </summary>
    internal void HideAboveColumn(float topEdge)
    {
        columnTop = topEdge;
        UpdateHiddenPart();
    }

    /// <summary>Called while a new item falls, because less and less of it is above the column.</summary>
    internal void UpdateHiddenPart()
    {
        float hiddenHeight = Object.Position.Y + .5f - columnTop;
        if (hiddenHeight <= 0)
        {
            drawBlock.ClipArea = null;
            return;
        }

        // The area is measured in pixels from the item's centre. Unlike in Position, y grows downwards. The area's other three sides are
        // outside the item and cut nothing off.
        const float topOfItem = -.5f;  // in cells
        float visibleTop = (topOfItem + hiddenHeight) * CellOutline.CellPixels;
        drawBlock.ClipArea = new SkiaSharp.SKRect(-200, visibleTop, 200, 200);
    }

    /// <summary>Shakes the item quickly. The hint does this with every item of a good group.</summary>
    public virtual void PlayHintAnimation()
    {
        if (Content.IsMoving()) return;
        float maxAngle = (X + Y) % 2 == 0 ? 45 : -45;  // neighbours turn in opposite directions
        SortingOrder += 60;  // or the items of the row above would cover its corners
        Content.Animate(0, 1, .12, progress =>
        {
            double swing = Math.Sin(progress * Math.Tau) * (1 - progress);
            Content.Angle = maxAngle * (float)swing;
        }).With(Ease.Linear).OnEnd(UpdateSortingLayer);
    }

    /// <summary>Makes the item larger and then normal again.</summary>
    /// <param name="growth">How much larger it gets. .1 is ten percent.</param>
    internal void Swell(float growth, double seconds) => Content.Animate(0, 1, seconds, progress =>
    {
        float size = 1 + growth * (float)Math.Sin(progress * Math.PI);
        Content.Scale = new(size, size, 1);
    }).With(Ease.OutSine);

    /// <summary>Presses the item wider and flatter for a moment, to show that a hit has taken something off it.</summary>
    protected void Jolt(float wider, float flatter, double seconds)
    {
        Content.StopMotion(complete: true);
        Content.Punch(new(wider, -flatter, 0), seconds, swings: 3);
    }

    /// <summary>Shakes the item more and more until the given time is over. Played while a special prepares to clear the item.</summary>
    internal void Tremble(double seconds)
    {
        const double maxDegrees = 8, swingsPerSecond = 9;
        if (IsLeaving) return;
        double phase = X * 1.7 + Y * 2.9;  // neighbours don't shake in step
        Content.Animate(0, 1, seconds, progress =>
        {
            double swing = Math.Sin(progress * seconds * swingsPerSecond * Math.Tau + phase);
            Content.Angle = progress < 1 ? (float)(maxDegrees * progress * swing) : 0;
        }).With(Ease.Linear);
    }

    /// <summary>Moves the item's picture aside for a moment, because something explodes or rushes past nearby.</summary>
    public void Push(Vector3 offset)
    {
        if (offset == Vector3.Zero) return;
        Content.StopMotion(nameof(Push), complete: true);
        Content.Sequence()
            .Then(Content.MoveTo(ContentOffset + offset, .2).With(Ease.OutCubic))
            .Then(Content.MoveTo(ContentOffset, .1))
            .Named(nameof(Push));
    }
}
