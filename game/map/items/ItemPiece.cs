using System.Numerics;

namespace Wemble.Map;

/// <summary>One look of an older item, as the plan of its map draws it, and the motions that the kinds share.</summary>
public sealed class ItemPiece
{
    const float Squash = .1f, Hop = .3f, Shrunk = .3f;

    Tween? bounce;

    public ItemPiece(SceneObject parent, string key, bool moves = false)
    {
        var look = MapScenery.Current.Looks.GetValueOrDefault(key) ?? throw new KeyNotFoundException($"No plan of a map has the look '{key}'.");
        Thing = new(parent, look.Things[0], moves);
        Object.Name = key;
    }

    public ThingFigure Thing { get; }
    public SceneObject Object => Thing.Stand.Object;
    SceneObject Item => Thing.Item;

    public void Bounce()
    {
        if (bounce is { IsOver: false }) return;
        Item.StopMotion(complete: true);
        bounce = Item.Sequence()
            .At(0, Item.MoveTo(Vector3.UnitY * Hop, .15))
            .At(0, Item.ScaleTo(new Vector3(1 - Squash, 1, 1), .075))
            .At(.075, Item.ScaleTo(new Vector3(.9f - Squash, 1 + Squash, 1), .075))
            .At(.15, Item.MoveTo(Vector3.Zero, .075))
            .At(.15, Item.ScaleTo(1, .075))
            .At(.45, () => { });
    }

    /// <summary>It swells in the air and falls.</summary>
    public Tween Drop(double fallSeconds)
    {
        Item.StopMotion(complete: true);
        (Item.Position, Item.Scale) = (Vector3.UnitY * Hop, new(1 - Shrunk, 1 - Shrunk, 1));
        return Item.Sequence().Then(Item.ScaleTo(1, .5).With(Ease.OutBounce)).Then(Item.MoveTo(Vector3.Zero, fallSeconds).With(Ease.InExpo));
    }

    /// <summary>It sinks into its place while it comes into sight.</summary>
    public void FadeIn(double after)
    {
        Item.StopMotion(complete: true);
        (Item.Position, Thing.Stand.Alpha) = (Vector3.UnitY * .2f, 0);
        Item.MoveTo(Vector3.Zero, 1).With(Ease.OutExpo);
        FadeTo(1, 1).After(after);
    }

    public Tween FadeTo(float share, double seconds) =>
        Item.Value(() => Thing.Stand.Alpha, now => Thing.Stand.Alpha = (float)now, share, seconds).With(Ease.Linear);
}
