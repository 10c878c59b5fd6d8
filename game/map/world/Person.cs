using Wemble.Ui;

namespace Wemble.Map;

/// <summary>Lets a puppet on the map walk at the right rhythm, and greet the player when it is tapped.</summary>
/// <param name="walkRate">How fast the walking animation plays. It must fit the puppet's speed, or its feet would slide.</param>
/// <param name="tapArea">Null if the puppet doesn't greet.</param>
sealed class Person(Puppet puppet, float walkRate, TapArea? tapArea) : Component
{
    const int GreetingTrack = EngineSkeletonService.Track + 1;

    AnimationPlayback? greeting;

    bool IsWalking => puppet.CurrentOn(EngineSkeletonService.Track)?.Name == "walk";

    protected override void Created() => tapArea?.Tapped += Greet;

    protected override void Frame()
    {
        puppet.Rate = IsWalking ? walkRate : 1;

        // A greeting ends when its animation is over, or when the puppet starts to walk.
        if (greeting == null) return;
        if (!greeting.IsOver && !IsWalking) return;
        greeting = null;
        puppet.Clear(GreetingTrack, fadeSeconds: .15);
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
