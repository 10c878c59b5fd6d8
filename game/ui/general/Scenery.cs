using System.Numerics;

namespace Wemble.Ui;

/// <summary>A painted scene that covers its part, with living figures and things at their places in it.</summary>
public sealed class Scenery(string picture, params Placed[] things) : Component, IMeasured
{
    readonly Dictionary<string, SceneObject> placed = [];
    SceneObject stage = null!;
    Vector2 size;

    /// <summary>Whoever and whatever stands in the scene, by name. One unit is a pixel of the scene.</summary>
    public SceneObject this[string name] => placed[name];

    /// <summary>What lies behind all of them.</summary>
    public SceneObject Painted { get; private set; } = null!;

    protected override void Created()
    {
        var painted = Run.Get<Pictures>().Of(picture);
        size = new(painted.Width, painted.Height);
        stage = new SceneObject("stage", Object);
        Painted = new SceneObject("painted", stage);
        Painted.Add(new Sprite(painted) { Pivot = new(.5f) });
        foreach (var thing in things)
        {
            var standing = new SceneObject(thing.Name, stage) { Position = PlaceOf(new(thing.X, thing.Y)) };
            float scale = thing.Height / thing.AddTo(standing);
            standing.Scale = new(thing.IsMirrored ? -scale : scale, scale, 1);
            placed[thing.Name] = standing;
        }
    }

    /// <summary>From pixels of the painted scene.</summary>
    public Vector3 PlaceOf(Vector2 pixel) => new(pixel.X - size.X / 2, size.Y / 2 - pixel.Y, 0);

    public Vector2 Measure(AvailableSpace room) => size;
    public void Arrange(Vector2 room) => stage.Scale = new Vector3(new Vector2(Math.Max(room.X / size.X, room.Y / size.Y)), 1);
}

/// <param name="X">Where it stands, in pixels of the scene.</param>
/// <param name="Height">Of its whole drawing.</param>
public abstract record Placed(string Name, float X, float Y, float Height, bool IsMirrored)
{
    /// <returns>How high it is drawn by itself.</returns>
    internal abstract float AddTo(SceneObject o);
}

/// <summary>A living figure.</summary>
public sealed record Actor(string Puppet, float X, float Y, float Height, string Animation = "idle", bool IsMirrored = false)
    : Placed(Puppet, X, Y, Height, IsMirrored)
{
    internal override float AddTo(SceneObject o)
    {
        var puppet = o.Add(new Puppet(Puppet));
        puppet.Play(Animation);
        return puppet.Size.Y > 0 ? puppet.Size.Y : Height;
    }
}

/// <summary>A picture, standing on its anchor.</summary>
public sealed record Prop(string Picture, float X, float Y, float Height) : Placed(Picture, X, Y, Height, false)
{
    internal override float AddTo(SceneObject o) => o.Add(new Sprite(Run.Current.Get<Pictures>().Of(Picture))).Picture!.Height;
}
