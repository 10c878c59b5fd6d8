using System.Numerics;

namespace Wemble.AdsAnalytics;

/// <summary>
/// The stage of a film, with its background, actors and props. It carries out the film's cues. All its animations run in real time, because
/// the game is paused during a film.
/// </summary>
/// <param name="picture">The picture of the background.</param>
sealed class FilmStage(string picture) : Component
{
    public const float Width = 1440, Height = 810;

    const float BurstSize = 2;

    /// <summary>The actors and props on the stage, by their names.</summary>
    readonly Dictionary<string, SceneObject> cast = [];
    SceneObject? background;

    /// <summary>The point in the middle of the camera's view.</summary>
    Vector3 cameraTarget;
    float zoom = 1;

    /// <summary>The background. Everything else on the stage is its child, so that moving and scaling it works like a camera.</summary>
    SceneObject Background => background ??= AddPicture(new SceneObject("set", Object), picture);

    SceneObject AddPicture(SceneObject o, string name)
    {
        o.Add(new Sprite(Run.Get<Pictures>().Of(name)));
        return o;
    }

    /// <summary>Cues count their position in pixels from the top left corner. The stage counts from its middle, upwards.</summary>
    static Vector3 PositionOf(FilmCue cue) => new(cue.X - Width / 2, Height / 2 - cue.Y, 0);

    /// <summary>Carries out one cue.</summary>
    public void Play(FilmCue cue)
    {
        switch (cue.Do)
        {
            case FilmDeed.Actor or FilmDeed.Prop: Enter(cue); break;
            case FilmDeed.Play or FilmDeed.Say: PlayAnimation(cue); break;
            case FilmDeed.Look: Look(cast[cue.Who], cue.LooksLeft); break;
            case FilmDeed.Move: Move(cast[cue.Who], cue); break;
            case FilmDeed.Grow: Grow(cast[cue.Who], cue); break;
            case FilmDeed.Turn: Turn(cast[cue.Who], cue); break;
            case FilmDeed.Camera: MoveCamera(cue); break;
            case FilmDeed.Sound: Run.Get<Sounds>().Play(cue.What); break;
            case FilmDeed.Burst: ShowBurst(cue); break;
        }
    }

    void ShowBurst(FilmCue cue)
    {
        var burst = new SceneObject(cue.What, Background) { Position = PositionOf(cue), Scale = new(BurstSize) };
        burst.Add(new Burst(cue.What) { FollowsRealTime = true });
    }

    /// <summary>Puts an actor or a prop on the stage.</summary>
    void Enter(FilmCue cue)
    {
        var member = new SceneObject(cue.Who, Background) { Position = PositionOf(cue), Scale = new(cue.Size, cue.Size, 1) };
        cast[cue.Who] = member;
        var body = new SceneObject("body", member);
        if (cue.Do == FilmDeed.Prop) AddPicture(body, cue.What);
        else body.Add(new Puppet(cue.What) { FollowsRealTime = true });
        Look(member, cue.LooksLeft);
        PlayAnimation(cue);
    }

    static void Look(SceneObject member, bool toTheLeft)
    {
        var body = member.Children[0];
        body.Scale = new(toTheLeft ? -1 : 1, 1, 1);
    }

    /// <summary>Lets an actor play the cue's animation. An actor who speaks stands still again afterwards.</summary>
    void PlayAnimation(FilmCue cue)
    {
        if (cue.Plays == null) return;
        var puppet = cast[cue.Who].FindBelow<Puppet>();
        if (puppet == null) return;
        var animation = puppet.Play(cue.Plays);
        if (cue.Do != FilmDeed.Say) return;

        var speech = Animate(cue, step: _ => { });  // an empty animation that lasts as long as the speech
        speech.OnEnd(() =>
        {
            // Another cue may have started another animation meanwhile. That one goes on.
            var current = puppet.CurrentAnimation();
            if (current == null || current == animation) puppet.Play("idle");
        });
    }

    void Move(SceneObject member, FilmCue cue)
    {
        var start = member.Position;
        Animate(cue, share =>
        {
            float jumpHeight = 4 * cue.Hop * share * (1 - share);  // a parabola with its top in the middle of the way
            member.Position = Vector3.Lerp(start, PositionOf(cue), share) + new Vector3(0, jumpHeight, 0);
        }, movedMember: member);
    }

    void Grow(SceneObject member, FilmCue cue)
    {
        var start = member.Scale;
        Animate(cue, share => member.Scale = Vector3.Lerp(start, new(cue.Size, cue.Size, 1), share));
    }

    void Turn(SceneObject member, FilmCue cue)
    {
        float start = member.Angle;
        Animate(cue, share => member.Angle = float.Lerp(start, -cue.Degrees, share));
    }

    /// <summary>Moves the camera to the cue's position and zoom. It never shows anything beyond the edge of the background.</summary>
    void MoveCamera(FilmCue cue)
    {
        var startTarget = cameraTarget;
        float startZoom = zoom;
        Animate(cue, share =>
        {
            zoom = float.Lerp(startZoom, cue.Zoom, share);

            float visibleShare = 1 / zoom;
            var hiddenSize = new Vector3(Width, Height, 0) * (1 - visibleShare);
            var maxOffset = hiddenSize / 2;  // from the middle, half of the hidden part lies on each side
            var target = Vector3.Lerp(startTarget, PositionOf(cue), share);
            cameraTarget = Vector3.Clamp(target, -maxOffset, maxOffset);
            Background.Position = -cameraTarget * zoom;
            Background.Scale = new(zoom, zoom, 1);
        });
    }

    /// <summary>Calls <paramref name="step"/> in each frame during the cue, with a number that goes from 0 to 1.</summary>
    /// <param name="movedMember">The actor or prop whose position changes. Its earlier move is stopped.</param>
    Tween Animate(FilmCue cue, Action<float> step, SceneObject? movedMember = null)
    {
        movedMember?.StopMotion();
        if (cue.For <= 0) step(1);  // without a duration, the end is reached before the next cue is played
        return (movedMember ?? Object).Animate(0, 1, cue.For, share => step((float)share)).With(cue.Easing).Unscaled();
    }
}
