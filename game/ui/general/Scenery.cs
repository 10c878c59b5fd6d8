using System.Numerics;

namespace Wemble.Ui;

/// <summary>A painted picture that fills its whole area, with animated figures and things standing in it.</summary>
/// <param name="picture">The name of the painted picture.</param>
/// <param name="things">What stands in the picture, from the back to the front.</param>
public sealed class Scenery(string picture, params Placed[] things) : Component, IMeasured
{
    readonly Dictionary<string, SceneObject> objectsByName = [];
    SceneObject stage = null!;
    Vector2 size;

    /// <summary>The object of a figure or thing, by its name. Positions are in pixels of the painted picture.</summary>
    public SceneObject this[string name] => objectsByName[name];

    /// <summary>The object with the painted picture.</summary>
    public SceneObject Painted { get; private set; } = null!;

    protected override void Created()
    {
        var background = Run.Get<Pictures>().Of(picture);
        size = new(background.Width, background.Height);
        stage = new SceneObject("stage", Object);
        Painted = new SceneObject("painted", stage);
        Painted.Add(new Sprite(background) { Pivot = new(.5f) });
        foreach (var thing in things)
        {
            var thingObject = new SceneObject(thing.Name, stage) { Position = PlaceOf(new(thing.X, thing.Y)) };
            float drawnHeight = thing.AddTo(thingObject);
            float scale = thing.Height / drawnHeight;
            thingObject.Scale = new(thing.IsMirrored ? -scale : scale, scale, 1);
            objectsByName[thing.Name] = thingObject;
        }
    }

    /// <summary>The position inside the scene for a pixel of the painted picture, counted from its upper left corner.</summary>
    public Vector3 PlaceOf(Vector2 pixel) => new(pixel.X - size.X / 2, size.Y / 2 - pixel.Y, 0);

    public Vector2 Measure(AvailableSpace available) => size;

    /// <summary>Scales the picture so that it covers the whole area. What is too wide or too high is cut off.</summary>
    public void Arrange(Vector2 area)
    {
        float scale = Math.Max(area.X / size.X, area.Y / size.Y);
        stage.Scale = new(scale, scale, 1);
    }
}

/// <summary>A figure or thing in a <see cref="Scenery"/>.</summary>
/// <param name="X">Where its anchor stands, in pixels of the painted picture. A figure's anchor is at its feet.</param>
/// <param name="Height">The height in the scene, in the same pixels.</param>
public abstract record Placed(string Name, float X, float Y, float Height, bool IsMirrored)
{
    /// <summary>Adds the drawing to the object.</summary>
    /// <returns>The height of the drawing before scaling.</returns>
    internal abstract float AddTo(SceneObject o);
}

/// <summary>An animated figure.</summary>
public sealed record Actor(string Puppet, float X, float Y, float Height, string Animation = "idle", bool IsMirrored = false)
    : Placed(Puppet, X, Y, Height, IsMirrored)
{
    internal override float AddTo(SceneObject o)
    {
        var puppet = o.Add(new Puppet(Puppet));
        puppet.Play(Animation);
        return puppet.Size.Y > 0 ? puppet.Size.Y : Height;  // a figure without a size isn't scaled
    }
}

/// <summary>A picture without animation.</summary>
public sealed record Prop(string Picture, float X, float Y, float Height) : Placed(Picture, X, Y, Height, false)
{
    internal override float AddTo(SceneObject o) => o.Add(new Sprite(Run.Current.Get<Pictures>().Of(Picture))).Picture!.Height;
}
