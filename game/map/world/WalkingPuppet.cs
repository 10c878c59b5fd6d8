using System.Numerics;
using Wemble.Ui;

namespace Wemble.Map;

/// <summary>Lets a puppet on the map walk at the right rhythm, and answer when the player taps it.</summary>
/// <param name="walkRate">How fast the walking animation plays. It must fit the puppet's speed, or its feet would slide.</param>
/// <param name="tapArea">Null if the puppet doesn't answer taps.</param>
sealed class WalkingPuppet(Puppet puppet, float walkRate, TapArea? tapArea) : Component
{
    internal const int SlopeTrack = EngineSkeletonService.Track + 2;
    const int TapTrack = EngineSkeletonService.Track + 1;

    AnimationPlayback? tapAnimation;

    /// <summary>The place on the screen, and the last movement there, in units of the world.</summary>
    Vector2 place, lastMovement;

    bool IsWalking => puppet.CurrentOn(EngineSkeletonService.Track)?.Name == "walk";

    protected override void Created()
    {
        tapArea?.Tapped += AnswerTap;
        puppet.Completed += OnRoundEnded;
    }

    protected override void Frame()
    {
        puppet.Rate = IsWalking ? walkRate : 1;

        // The animation for walking uphill or downhill ends with the walk.
        if (!IsWalking && puppet.CurrentOn(SlopeTrack) != null) puppet.Clear(SlopeTrack, fadeSeconds: .15);
        UpdateLastMovement();

        // The animation that answers a tap ends early if the puppet starts to walk.
        if (tapAnimation == null) return;
        if (!tapAnimation.IsOver && !IsWalking) return;
        tapAnimation = null;
        puppet.Clear(TapTrack, fadeSeconds: .15);
    }

    void UpdateLastMovement()
    {
        var newPlace = MapSpace.Flat(Object.WorldPosition);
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
        if (slope == puppet.CurrentOn(SlopeTrack)?.Name) return;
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

    void AnswerTap()
    {
        if (tapAnimation != null || IsWalking) return;
        string[] possibleAnimations = ["tap", "acknowledgement", "happy"];
        string? animation = possibleAnimations.FirstOrDefault(puppet.Animations.Contains);
        if (animation == null) return;
        bool isCat = puppet.Name.StartsWith("cat", StringComparison.Ordinal);
        PlindoAudio.Play(isCat ? AudioLibrary.CAT_MEOW : AudioLibrary.BUTTON_NORMAL);
        tapAnimation = puppet.Play(animation, loop: false, TapTrack);
    }
}
