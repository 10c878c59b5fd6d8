using System.Numerics;
using SkiaSharp;

namespace Wemble.Map;

/// <summary>
/// Puts a picture or a puppet upright on the map, with its moving parts. It consists of three objects: the block, the item in it and the
/// figure in the item. So they can be sorted, animated and scaled without disturbing each other.
/// </summary>
public sealed class ThingFigure
{
    /// <summary>Stands at the thing's place and faces the camera. Below it, x runs to the right of the screen and y runs up.</summary>
    public DepthSortedBlock Block { get; }

    /// <summary>The object that hops, grows and shrinks.</summary>
    public SceneObject Item { get; }

    /// <summary>
    /// The object that shows the picture or the puppet. It is scaled to the thing's size, and mirrored if the thing looks to the other
    /// side.
    /// </summary>
    public SceneObject Figure { get; }

    public Puppet? Puppet { get; }

    /// <summary>The area that the picture covers, in its pixels around the thing's place. Y runs down. Empty for a puppet.</summary>
    public SKRect Outline { get; }

    public ThingFigure(SceneObject parent, SceneryThing thing, bool moves = false)
    {
        var root = new SceneObject(thing.File, parent) { Rotation = MapSpace.CameraTurn, WorldPosition = MapSpace.ToWorld(thing.Place) };
        Block = root.Add(new DepthSortedBlock(thing, BaseOrderOf(thing.Layer), moves));
        var itemParent = thing.Floats ? AddFloatingObject(root) : root;
        Item = new("item", itemParent);
        float widthScale = thing.Flip ? -thing.Scale : thing.Scale;  // a negative scale mirrors the picture
        Figure = new("figure", Item) { Scale = new(widthScale, thing.Scale, 1) };
        if (thing.IsPuppet) Puppet = Figure.Add(new Puppet(thing.File) { Skin = thing.Skin });
        else Outline = AddPicturesAndMeasure(thing);

        // Butterflies and flying pigeons flutter around their place, unless the story moves them.
        bool hasWings = thing.Parts.Any(part => part.Name.StartsWith("wing-", StringComparison.Ordinal));
        bool isFlying = thing.Layer == SceneryLayer.Air && hasWings;
        if (isFlying && !moves) Item.Add(new Flutter(phase: thing.Place.X));
    }

    static int BaseOrderOf(SceneryLayer layer) => layer switch
    {
        SceneryLayer.Ground => MapOrders.Lying,
        SceneryLayer.Air => MapOrders.Air,
        SceneryLayer.Above => MapOrders.OverMist,
        _ => MapOrders.Standing,
    };

    static SceneObject AddFloatingObject(SceneObject parent) => new SceneObject("afloat", parent).Add(new BuoyancySimulator()).Object;

    /// <summary>Adds the picture, and each of its moving parts as an object of its own.</summary>
    /// <returns>The outline of all pictures together.</returns>
    SKRect AddPicturesAndMeasure(SceneryThing thing)
    {
        var pictures = Figure.Run.Get<Pictures>();
        var mainPicture = pictures.Of(thing.PictureNames.First());  // without the moving parts
        var outline = mainPicture.DrawnArea;
        Figure.Add(new Sprite(mainPicture));
        foreach (var (index, part) in thing.Parts.Index())
        {
            var picture = pictures.Of($"{thing.File}#{part.Name}");

            // The anchor of a part is the point around which it moves.
            var offset = (picture.Anchor - mainPicture.Anchor) / MapSpace.PixelsPerUnit;
            var partObject = new SceneObject(part.Name, Figure) { Position = new(offset.X, -offset.Y, 0) };
            float phase = thing.Place.X * .37f + index * .29f;  // differs from part to part, so that they don't move in parallel
            var picturePart = partObject.Add(new PicturePart(picture, PartMotion.KindOf(part.Name, thing.File), part.Slant, phase));

            bool isRuined = thing.File.Contains("ruined", StringComparison.Ordinal);
            if (picturePart.ShinesAtNight && !isRuined) AddNightLight(picturePart);

            // DrawnArea is the picture's place in the whole drawing of the thing.
            outline = outline.IsEmpty ? picture.DrawnArea : SKRect.Union(outline, picture.DrawnArea);
        }

        // Measure the outline from the drawing's anchor instead of its upper left corner.
        outline.Offset(-mainPicture.Anchor.X, -mainPicture.Anchor.Y);
        return outline;
    }

    /// <summary>Adds the light next to the block and not inside it, because the whole block is drawn under the night's veil.</summary>
    void AddNightLight(PicturePart part)
    {
        var light = new SceneObject("light", Block.Object.Parent!)
        {
            Rotation = MapSpace.CameraTurn, Scale = Figure.Scale, WorldPosition = part.Object.WorldPosition,
        };
        light.Add(new NightLight(part) { Order = MapOrders.Lights });
    }

    /// <summary>
    /// Adds an area in which the player can tap the thing. It is smaller than the picture, because shadows and empty corners don't count.
    /// </summary>
    public TapArea AddTapArea()
    {
        var minSize = new Vector2(70);  // so that small things can be tapped, too
        var size = Vector2.Max(new Vector2(Outline.Width, Outline.Height) * .8f, minSize);
        var area = Figure.Add(new TapArea { Size = size, Middle = new(Outline.MidX, Outline.MidY) });
        if (Puppet != null)
        {
            Figure.Add(new WhenSizeIsKnown(() =>
            {
                area.Size = Puppet.Size * new Vector2(.6f, .85f);

                // The area's middle is measured from the puppet's feet.
                float fromTopToMiddle = Puppet.Size.Y / 2;
                float fromTopToFeet = Puppet.Anchor.Y;
                area.Middle = new(0, fromTopToMiddle - fromTopToFeet);
            }));
        }
        return area;
    }

    /// <summary>Adds an empty object just above the thing. It moves with the thing.</summary>
    public SceneObject AddOverhead(string name)
    {
        var overhead = new SceneObject(name, Block.Object);
        Figure.Add(new WhenSizeIsKnown(() =>
        {
            float height = HeightInPixels() * Figure.Scale.Y / MapSpace.PixelsPerUnit;
            overhead.Position = new(0, height, 0);
        }));
        return overhead;
    }

    /// <summary>The thing's height, from the ground to its top. Y runs down in the outline, so its top is negative.</summary>
    float HeightInPixels() => Puppet?.HeightAboveAnchor ?? -Outline.Top;

    /// <summary>Runs an action when the object is enabled. A puppet knows its size only from then on.</summary>
    sealed class WhenSizeIsKnown(Action action) : Component
    {
        protected override void Enabled() => action();
    }
}
