using Wemble.Ui;

namespace Wemble.Map;

/// <summary>Keeps a walker's feet from sliding, and lets a person greet who is tapped.</summary>
/// <param name="touched">Null for what doesn't greet.</param>
sealed class Person(Puppet puppet, float walkRate, TapArea? touched) : Component
{
    const int GreetingTrack = EngineSkeletonService.Track + 1;

    AnimationPlayback? greeting;

    bool IsWalking => puppet.CurrentOn(EngineSkeletonService.Track)?.Name == "walk";

    protected override void Created() => touched?.Tapped += Greet;

    protected override void Frame()
    {
        puppet.Rate = IsWalking ? walkRate : 1;
        if (greeting == null || !greeting.IsOver && !IsWalking) return;
        greeting = null;
        puppet.Clear(GreetingTrack, mix: .15);
    }

    void Greet()
    {
        if (greeting != null || IsWalking) return;
        if (((string[])["tap", "acknowledgement", "happy"]).FirstOrDefault(puppet.Animations.Contains) is not { } answer) return;
        PlindoAudio.Play(puppet.Name.StartsWith("cat", StringComparison.Ordinal) ? AudioLibrary.CAT_MEOW : AudioLibrary.BUTTON_NORMAL);
        greeting = puppet.Play(answer, loop: false, GreetingTrack);
    }
}
