using System.Numerics;
using SkiaSharp;

namespace Wemble.Map;

/// <summary>A picture or puppet put up in the town, facing the camera, with all of it that moves by itself.</summary>
public sealed class ThingFigure
{
    /// <summary>On its place; what is below it lies flat before the camera, x to the right and y up.</summary>
    public Standing Stand { get; }

    /// <summary>Hops and wiggles.</summary>
    public SceneObject Item { get; }

    /// <summary>Scaled and mirrored.</summary>
    public SceneObject Figure { get; }

    public Puppet? Puppet { get; }

    /// <summary>What is drawn, in the figure's pixels around its place, y down.</summary>
    public SKRect Outline { get; }

    public ThingFigure(SceneObject parent, SceneryThing thing, bool moves = false)
    {
        var stand = new SceneObject(thing.File, parent) { Rotation = MapSpace.CameraTurn, WorldPosition = MapSpace.ToWorld(thing.Place) };
        Stand = stand.Add(new Standing(thing, BandOf(thing.Layer), moves));
        Item = new("item", thing.Floats ? Float(stand) : stand);
        Figure = new("figure", Item) { Scale = new(thing.Flip ? -thing.Scale : thing.Scale, thing.Scale, 1) };
        if (thing.IsPuppet) Puppet = Figure.Add(new Puppet(thing.File) { Skin = thing.Skin });
        else Outline = Draw(thing);
        if (thing.Layer == SceneryLayer.Air && !moves) Item.Add(new Flutter(thing.Place.X));
    }

    static int BandOf(SceneryLayer layer) => layer switch
    {
        SceneryLayer.Ground => MapOrders.Lying,
        SceneryLayer.Air => MapOrders.Air,
        SceneryLayer.Above => MapOrders.Above,
        _ => MapOrders.Standing,
    };

    static SceneObject Float(SceneObject stand) => new SceneObject("afloat", stand).Add(new BuoyancySimulator()).Object;

    /// <summary>Pictures with moving parts come in pieces, each anchored where it turns.</summary>
    SKRect Draw(SceneryThing thing)
    {
        var pictures = Figure.Run.Get<Pictures>();
        var rest = pictures.Of(thing.Pictures.First());
        var outline = rest.DrawnArea;
        Figure.Add(new Sprite(rest));
        foreach (var (index, part) in thing.Parts.Index())
        {
            var picture = pictures.Of($"{thing.File}#{part.Name}");
            var away = (picture.Anchor - rest.Anchor) / MapSpace.PixelsPerUnit;
            var piece = new SceneObject(part.Name, Figure) { Position = new(away.X, -away.Y, 0) }
                .Add(new PicturePart(picture, PartMotion.Of(part.Name, thing.File), part.Slant, thing.Place.X * .37f + index * .29f));
            if (piece.Shines && !thing.File.Contains("ruined", StringComparison.Ordinal)) Light(piece);
            outline = outline.IsEmpty ? picture.DrawnArea : SKRect.Union(outline, picture.DrawnArea);
        }
        outline.Offset(-rest.Anchor.X, -rest.Anchor.Y);
        return outline;
    }

    /// <summary>Beside the thing, not below it: that is drawn as one, under the veil.</summary>
    void Light(PicturePart piece) =>
        new SceneObject("light", Stand.Object.Parent!) { Rotation = MapSpace.CameraTurn, Scale = Figure.Scale, WorldPosition = piece.Object.WorldPosition }
            .Add(new NightLight(piece) { Order = MapOrders.Lights });

    /// <summary>Less than all that is drawn: shadows and corners are not the thing.</summary>
    public TapArea AddTapArea()
    {
        var area = Figure.Add(new TapArea { Size = new Vector2(Outline.Width, Outline.Height) * .8f, Middle = new(Outline.MidX, Outline.MidY) });
        area.Size = Vector2.Max(area.Size, new(70));
        if (Puppet != null) Figure.Add(new WhenAwake(() => (area.Size, area.Middle) = (Puppet.Size * new Vector2(.6f, .85f), new(0, Puppet.Size.Y / 2 - Puppet.Anchor.Y))));
        return area;
    }

    /// <summary>A place just over its top, that goes with it.</summary>
    public SceneObject AddOverhead(string name)
    {
        var over = new SceneObject(name, Stand.Object);
        Figure.Add(new WhenAwake(() => over.Position = new(0, (Puppet?.Anchor.Y * .96f ?? -Outline.Top) * Figure.Scale.Y / MapSpace.PixelsPerUnit, 0)));
        return over;
    }

    /// <summary>A puppet knows its size only then.</summary>
    sealed class WhenAwake(Action action) : Component
    {
        protected override void Enabled() => action();
    }
}
