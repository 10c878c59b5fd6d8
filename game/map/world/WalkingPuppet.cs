using System.Numerics;
using Wemble.Ui;

namespace Wemble.Map;

/// <summary>Lets a puppet on the map walk at the right rhythm, and greet the player who taps it.</summary>
/// <param name="walkRate">How fast the walking animation plays. It must fit the puppet's speed, or its feet would slide.</param>
/// <param name="greetingArea">The puppet greets the player when they tap this area. Null if it doesn't greet.</param>
sealed class WalkingPuppet(Puppet puppet, float walkRate, TapArea? greetingArea) : Component
{
    /// <summary>Animations on these tracks play on top of the element's own animation, such as "walk".</summary>
    internal const int SlopeTrack = EngineSkeletonService.Track + 2;
    const int GreetingTrack = EngineSkeletonService.Track + 1;

    AnimationPlayback? greeting;

    /// <summary>The place as the camera sees it, and the last movement there. Y runs up.</summary>
    Vector2 place, lastMovement;

    bool IsWalking => puppet.CurrentAnimation(EngineSkeletonService.Track)?.Name == "walk";

    protected override void Created()
    {
        greetingArea?.Tapped += Greet;
        puppet.Completed += OnRoundEnded;
    }

    protected override void Frame()
    {
        puppet.Rate = IsWalking ? walkRate : 1;

        // The animation for walking uphill or downhill ends with the walk.
        if (!IsWalking && puppet.CurrentAnimation(SlopeTrack) != null) puppet.Clear(SlopeTrack, fadeSeconds: .15);
        UpdateLastMovement();

        // The greeting ends early if the puppet starts to walk.
        if (greeting == null) return;
        if (!greeting.IsOver && !IsWalking) return;
        greeting = null;
        puppet.Clear(GreetingTrack, fadeSeconds: .15);
    }

    void UpdateLastMovement()
    {
        var newPlace = MapSpace.ToCameraPlane(Object.WorldPosition);
        if (newPlace == place) return;
        lastMovement = newPlace - place;
        place = newPlace;
    }

    /// <summary>
    /// The walking animation is made for level ground, but most paths rise or fall on the screen. Another animation on top of it then moves
    /// the feet up and down, so that they don't slide. It begins with a round of the walking animation, because both must be in step.
    /// </summary>
    void OnRoundEnded(AnimationPlayback playback)
    {
        if (playback.Name != "walk") return;
        string? slope = FindSlopeAnimation();
        if (slope == puppet.CurrentAnimation(SlopeTrack)?.Name) return;
        if (slope == null) puppet.Clear(SlopeTrack, fadeSeconds: .15);
        else puppet.Play(slope, loop: true, SlopeTrack);
    }

    /// <returns>Null if the path is level, or if the puppet has no such animation.</returns>
    string? FindSlopeAnimation()
    {
        bool isLevel = Math.Abs(lastMovement.Y) < Math.Abs(lastMovement.X) / 4;
        if (isLevel) return null;
        string slope = lastMovement.Y > 0 ? "uphill" : "downhill";
        return puppet.Animations.Contains(slope) ? slope : null;
    }

    void Greet()
    {
        if (greeting != null || IsWalking) return;
        string[] possibleAnimations = ["tap", "acknowledgement", "happy"];
        string? animation = possibleAnimations.FirstOrDefault(puppet.Animations.Contains);
        if (animation == null) return;
        bool isCat = puppet.Name.StartsWith("cat", StringComparison.Ordinal);
        PlindoAudio.Play(isCat ? AudioLibrary.CAT_MEOW : AudioLibrary.BUTTON_NORMAL);
        greeting = puppet.Play(animation, loop: false, GreetingTrack);
    }
}
