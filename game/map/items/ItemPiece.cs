using System.Numerics;

namespace Wemble.Map;

/// <summary>The scene object for one look of an older item or character, with the animations that several kinds of items use.</summary>
public sealed class ItemPiece
{
    const float Squash = .1f, HopHeight = .3f, DropShrinkage = .3f;

    Tween? bounce;

    /// <param name="lookKey">The key of the look in <see cref="MapScenery"/>.</param>
    /// <param name="moves">Whether the object can change its place on the map.</param>
    public ItemPiece(SceneObject parent, string lookKey, bool moves = false)
    {
        var look = MapScenery.Current.Looks.GetValueOrDefault(lookKey)
            ?? throw new KeyNotFoundException($"No plan of a map has the look '{lookKey}'.");
        Thing = new(parent, look.Things[0], moves);
        Object.Name = lookKey;
    }

    public ThingFigure Thing { get; }
    public SceneObject Object => Thing.Block.Object;
    SceneObject MovingObject => Thing.Item;

    /// <summary>Lets the object hop once. Nothing happens while it still hops.</summary>
    public void Bounce()
    {
        if (bounce is { IsOver: false }) return;
        MovingObject.StopMotion(complete: true);
        bounce = MovingObject.Sequence()
            // On the way up, the object first gets narrower, then still narrower and also taller.
            .At(0, MovingObject.MoveTo(Vector3.UnitY * HopHeight, .15))
            .At(0, MovingObject.ScaleTo(new Vector3(1 - Squash, 1, 1), .075))
            .At(.075, MovingObject.ScaleTo(new Vector3(.9f - Squash, 1 + Squash, 1), .15))
            // On the way down, it gets its normal shape back. This begins before the last change of its shape has ended.
            .At(.15, MovingObject.MoveTo(Vector3.Zero, .075))
            .At(.15, MovingObject.ScaleTo(1, .075))
            .At(.45, () => { });  // the next hop waits until here
    }

    /// <summary>Lets the object grow in the air and then fall to its place.</summary>
    public Tween Drop(double fallSeconds)
    {
        MovingObject.StopMotion(complete: true);
        MovingObject.Position = Vector3.UnitY * HopHeight;
        MovingObject.Scale = new(1 - DropShrinkage, 1 - DropShrinkage, 1);
        return MovingObject.Sequence()
            .Then(MovingObject.ScaleTo(1, .5).With(Ease.OutBounce))
            .Then(MovingObject.MoveTo(Vector3.Zero, fallSeconds).With(Ease.InExpo));
    }

    /// <summary>Lets the object sink to its place while it fades in.</summary>
    /// <param name="delay">The seconds until it fades in.</param>
    public void FadeIn(double delay)
    {
        MovingObject.StopMotion(complete: true);
        MovingObject.Position = Vector3.UnitY * .2f;
        Thing.Block.Alpha = 0;
        MovingObject.MoveTo(Vector3.Zero, 1).With(Ease.OutExpo);
        FadeTo(1, 1).After(delay);
    }

    public Tween FadeTo(float opacity, double seconds) =>
        MovingObject.Animate(() => Thing.Block.Alpha, value => Thing.Block.Alpha = (float)value, opacity, seconds).With(Ease.Linear);
}
