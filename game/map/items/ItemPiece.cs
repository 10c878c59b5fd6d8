using System.Numerics;

namespace Wemble.Map;

/// <summary>The scene object for one look of an older item, with the animations that several kinds of items use.</summary>
public sealed class ItemPiece
{
    const float Squash = .1f, HopHeight = .3f, DropShrinkage = .3f;

    Tween? bounce;

    /// <param name="lookKey">The key of the look in <see cref="MapScenery"/>.</param>
    public ItemPiece(SceneObject parent, string lookKey, bool moves = false)
    {
        var look = MapScenery.Current.Looks.GetValueOrDefault(lookKey)
            ?? throw new KeyNotFoundException($"No plan of a map has the look '{lookKey}'.");
        Thing = new(parent, look.Things[0], moves);
        Object.Name = lookKey;
    }

    public ThingFigure Thing { get; }
    public SceneObject Object => Thing.Block.Object;
    SceneObject Item => Thing.Item;

    /// <summary>Lets the object hop once. Nothing happens while it still hops.</summary>
    public void Bounce()
    {
        if (bounce is { IsOver: false }) return;
        Item.StopMotion(complete: true);
        bounce = Item.Sequence()
            // On the way up, the object first gets narrower, then still narrower and also taller.
            .At(0, Item.MoveTo(Vector3.UnitY * HopHeight, .15))
            .At(0, Item.ScaleTo(new Vector3(1 - Squash, 1, 1), .075))
            .At(.075, Item.ScaleTo(new Vector3(.9f - Squash, 1 + Squash, 1), .075))
            // On the way down, it gets its normal shape back.
            .At(.15, Item.MoveTo(Vector3.Zero, .075))
            .At(.15, Item.ScaleTo(1, .075))
            .At(.45, () => { });  // the next hop waits until here
    }

    /// <summary>Lets the object grow in the air and then fall to its place.</summary>
    public Tween Drop(double fallSeconds)
    {
        Item.StopMotion(complete: true);
        Item.Position = Vector3.UnitY * HopHeight;
        Item.Scale = new(1 - DropShrinkage, 1 - DropShrinkage, 1);
        return Item.Sequence()
            .Then(Item.ScaleTo(1, .5).With(Ease.OutBounce))
            .Then(Item.MoveTo(Vector3.Zero, fallSeconds).With(Ease.InExpo));
    }

    /// <summary>Lets the object sink to its place while it fades in.</summary>
    /// <param name="delay">The seconds until it fades in.</param>
    public void FadeIn(double delay)
    {
        Item.StopMotion(complete: true);
        Item.Position = Vector3.UnitY * .2f;
        Thing.Block.Alpha = 0;
        Item.MoveTo(Vector3.Zero, 1).With(Ease.OutExpo);
        FadeTo(1, 1).After(delay);
    }

    public Tween FadeTo(float opacity, double seconds) =>
        Item.Animate(() => Thing.Block.Alpha, value => Thing.Block.Alpha = (float)value, opacity, seconds).With(Ease.Linear);
}
