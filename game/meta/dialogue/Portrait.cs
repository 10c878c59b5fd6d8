using SkiaSharp;

namespace Wemble.Meta;

/// <summary>One of the four places beside the story's panel. Whoever takes it comes in from the edge; the speaker is large and lit.</summary>
/// <param name="side">-1 is left, 1 right, in every language.</param>
sealed class Portrait(int side) : Component
{
    const double TurnSeconds = .3, ComeSeconds = .28;
    const float WayIn = 620, ListenerLight = 0x6D / 255f;

    readonly Puppet puppet = new("") { CastsShadow = false, On = false };
    float light, size, arrived, aside;

    /// <summary>Null while the place is empty.</summary>
    public DialogConfig? Person { get; private set; }
    public bool IsSpeaking { get; private set; }

    protected override void Created() => Object.Add(puppet);

    /// <param name="distance">From the middle of the screen.</param>
    public void Show(DialogConfig? person, bool speaks, string? mood, float distance)
    {
        if (person?.CharImage == null)
        {
            Clear();
            return;
        }
        IsSpeaking = speaks;
        if (person != Person) Enter(person, distance);
        puppet.Order = speaks ? 2 : distance < DialogController.Alone ? 1 : 0;
        Play(string.IsNullOrEmpty(mood) ? speaks ? "talk" : "idle" : mood);
        Object.StopMotion(this);
        Object.Value(() => light, v => light = (float)v, speaks ? 1 : ListenerLight, TurnSeconds).Named(this);
        Object.Value(() => size, v => size = (float)v, speaks ? person.maxScale : person.minScale, TurnSeconds).With(Ease.OutBack).Named(this);
        Object.Value(() => aside, v => aside = (float)v, distance, TurnSeconds).Named(this);
    }

    void Enter(DialogConfig person, float distance)
    {
        Person = person;
        (puppet.Name, puppet.Skin, puppet.On) = (person.CharImage!, person.Skin.Length > 0 ? person.Skin : SkinInTown(person.CharImage!), true);
        (light, size, aside, arrived) = (IsSpeaking ? 1 : ListenerLight, person.minScale, distance, 0);
        Object.StopMotion();
        Object.Value(0, 1, ComeSeconds, v => arrived = (float)v).With(Ease.OutCubic);
    }

    /// <summary>The story may have given them other clothes.</summary>
    string SkinInTown(string name) => Run.Root.FindAllBelow<Puppet>().FirstOrDefault(figure => figure.Name == name && figure.Skin.Length > 0)?.Skin ?? "";

    /// <summary>Who goes on talking doesn't begin the gesture anew.</summary>
    void Play(string mood)
    {
        if (puppet.CurrentOn() is not { Loops: true } now || !now.Name.Equals(mood, StringComparison.OrdinalIgnoreCase)) puppet.Play(mood);
    }

    public void Clear()
    {
        (Person, IsSpeaking, puppet.On) = (null, false, false);
        puppet.Clear();
    }

    /// <param name="presence">Of the whole panel, 0 to 1. A figure of many parts can't fade: it leaves sideways.</param>
    /// <param name="spare">What a wide window adds at each side.</param>
    public void Place(float presence, float spare)
    {
        if (Person == null) return;
        float away = (1 - Math.Min(arrived, presence)) * (WayIn + spare);
        Object.Position = new(side * (aside + Person.Outward + Math.Min(spare, 70) + away), -Person.Sink, 0);
        Object.Scale = new(-side * size, size, 1);
        byte grey = (byte)MathF.Round(255 * light);
        puppet.Tint = new SKColor(grey, grey, grey);
    }
}
