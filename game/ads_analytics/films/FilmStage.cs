using System.Numerics;

namespace Wemble.AdsAnalytics;

/// <summary>The set of a film with its actors and props. It does what the cues say, by the clock that never stands still.</summary>
sealed class FilmStage(string picture) : Component
{
    public const float Width = 1440, Height = 810;

    const float BurstSize = 2;

    readonly Dictionary<string, SceneObject> cast = [];
    SceneObject? set;
    Vector3 lookedAt;
    float zoom = 1;

    SceneObject Set => set ??= Show(new SceneObject("set", Object), picture);

    SceneObject Show(SceneObject o, string name)
    {
        o.Add(new Sprite(Run.Get<Pictures>().Of(name)));
        return o;
    }

    static Vector3 PlaceOf(FilmCue cue) => new(cue.X - Width / 2, Height / 2 - cue.Y, 0);

    public void Do(FilmCue cue)
    {
        switch (cue.Do)
        {
            case FilmDeed.Actor or FilmDeed.Prop: Enter(cue); break;
            case FilmDeed.Play or FilmDeed.Say: Play(cue); break;
            case FilmDeed.Look: Look(cast[cue.Who], cue.LooksLeft); break;
            case FilmDeed.Move: Move(cast[cue.Who], cue); break;
            case FilmDeed.Grow: Grow(cast[cue.Who], cue); break;
            case FilmDeed.Turn: Turn(cast[cue.Who], cue); break;
            case FilmDeed.Camera: MoveCamera(cue); break;
            case FilmDeed.Sound: Run.Get<Sounds>().Play(cue.What); break;
            case FilmDeed.Burst: new SceneObject(cue.What, Set) { Position = PlaceOf(cue), Scale = new(BurstSize) }.Add(new Burst(cue.What) { IsUnscaled = true }); break;
        }
    }

    void Enter(FilmCue cue)
    {
        var thing = cast[cue.Who] = new SceneObject(cue.Who, Set) { Position = PlaceOf(cue), Scale = new(cue.Size, cue.Size, 1) };
        var body = new SceneObject("body", thing);
        if (cue.Do == FilmDeed.Prop) Show(body, cue.What);
        else body.Add(new Puppet(cue.What) { IsUnscaled = true });
        Look(thing, cue.LooksLeft);
        Play(cue);
    }

    static void Look(SceneObject thing, bool left) => thing.Children[0].Scale = new(left ? -1 : 1, 1, 1);

    /// <summary>Those who have had their say stand at ease again, unless they were given something else to do meanwhile.</summary>
    void Play(FilmCue cue)
    {
        if (cue.Plays == null || cast[cue.Who].FindBelow<Puppet>() is not { } puppet) return;
        var act = puppet.Play(cue.Plays);
        if (cue.Do != FilmDeed.Say) return;
        Over(cue, _ => { }).OnEnd(() =>
        {
            if (puppet.CurrentOn() is not { } now || now == act) puppet.Play("idle");
        });
    }

    void Move(SceneObject thing, FilmCue cue)
    {
        var from = thing.Position;
        Over(cue, t => thing.Position = Vector3.Lerp(from, PlaceOf(cue), t) + new Vector3(0, 4 * cue.Hop * t * (1 - t), 0), thing);
    }

    void Grow(SceneObject thing, FilmCue cue)
    {
        var from = thing.Scale;
        Over(cue, t => thing.Scale = Vector3.Lerp(from, new(cue.Size, cue.Size, 1), t));
    }

    void Turn(SceneObject thing, FilmCue cue)
    {
        float from = thing.Angle;
        Over(cue, t => thing.Angle = float.Lerp(from, -cue.Degrees, t));
    }

    /// <summary>It never looks past the edge of the set.</summary>
    void MoveCamera(FilmCue cue)
    {
        var (from, zoomBefore) = (lookedAt, zoom);
        Over(cue, t =>
        {
            zoom = float.Lerp(zoomBefore, cue.Zoom, t);
            var reach = new Vector3(Width, Height, 0) / 2 * (1 - 1 / zoom);
            lookedAt = Vector3.Clamp(Vector3.Lerp(from, PlaceOf(cue), t), -reach, reach);
            (Set.Position, Set.Scale) = (-lookedAt * zoom, new(zoom, zoom, 1));
        });
    }

    /// <param name="mover">A move ends the one before it.</param>
    Tween Over(FilmCue cue, Action<float> step, SceneObject? mover = null)
    {
        mover?.StopMotion();
        if (cue.For <= 0) step(1);
        return (mover ?? Object).Value(0, 1, cue.For, t => step((float)t)).With(cue.Easing).Unscaled();
    }
}
