using System.Numerics;
using Wemble.Host;

namespace Wemble.Ui;

/// <summary>A painted scene that covers its part, with living figures at their places in it.</summary>
public sealed class Scenery(string picture, params Actor[] cast) : Component, IMeasured
{
    SceneObject stage = null!;
    Vector2 size;

    public IReadOnlyDictionary<string, Puppet> Cast { get; private set; } = new Dictionary<string, Puppet>();

    protected override void Created()
    {
        var painted = Run.Get<Pictures>().Of(picture);
        size = new(painted.Width, painted.Height);
        stage = new SceneObject("stage", Object);
        stage.Add(new Sprite(painted) { Pivot = new(.5f) });
        Cast = cast.ToDictionary(actor => actor.Puppet, Place);
    }

    Puppet Place(Actor actor)
    {
        var puppet = new Puppet(actor.Puppet);
        var standing = new SceneObject(actor.Puppet, stage) { Position = new(actor.X - size.X / 2, size.Y / 2 - actor.Y, 0) };
        standing.Add(puppet);
        float scale = puppet.Size.Y > 0 ? actor.Height / puppet.Size.Y : 1;
        standing.Scale = new(actor.IsMirrored ? -scale : scale, scale, 1);
        puppet.Play(actor.Animation);
        return puppet;
    }

    public Vector2 Measure(Room room) => size;
    public void Arrange(Vector2 room) => stage.Scale = new Vector3(new Vector2(Math.Max(room.X / size.X, room.Y / size.Y)), 1);
}

/// <param name="X">Where the figure stands, in pixels of the scene.</param>
/// <param name="Height">Of its whole drawing.</param>
public sealed record Actor(string Puppet, float X, float Y, float Height, string Animation = "idle", bool IsMirrored = false);
