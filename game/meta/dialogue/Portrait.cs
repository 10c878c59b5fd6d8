using SkiaSharp;

namespace Wemble.Meta;

/// <summary>
/// One of the four places for characters beside the story's dialogue. A new character slides in from the edge of the screen. The speaker is
/// larger and brighter than the listeners.
/// </summary>
/// <param name="side">-1 is the left side, 1 the right side, in both languages.</param>
sealed class Portrait(int side) : Component
{
    const double ChangeSeconds = .3, SlideSeconds = .28;
    const float SlideDistance = 620, MaxShift = 70, ListenerBrightness = 0x6D / 255f;

    readonly Puppet puppet = new("") { CastsShadow = false, On = false };
    float brightness, scale, distance;

    /// <summary>How far a new character has slid in, from 0 to 1.</summary>
    float arrivedShare;

    /// <summary>The character who stands here. Null if the place is empty.</summary>
    DialogConfig? shownPerson;

    protected override void Created() => Object.Add(puppet);

    /// <summary>Shows a character here. Without a character, or if it has no puppet, the place becomes empty.</summary>
    /// <param name="animation">If it is empty, the character talks or stands still.</param>
    /// <param name="newDistance">How far the character stands from the middle of the screen.</param>
    public void Show(DialogConfig? person, bool isSpeaking, string? animation, float newDistance)
    {
        if (person?.CharImage == null)
        {
            Clear();
            return;
        }
        if (person != shownPerson) Enter(person, isSpeaking, newDistance);

        // The speaker stands in front. Of two listeners on one side, the inner one stands in front.
        bool isInnerOfTwo = newDistance < DialogController.DistanceIfAlone;  // nearer to the middle than a lone character
        if (isSpeaking) puppet.Order = 2;
        else puppet.Order = isInnerOfTwo ? 1 : 0;

        string usualAnimation = isSpeaking ? "talk" : "idle";
        Play(string.IsNullOrEmpty(animation) ? usualAnimation : animation);

        ChangeTo(isSpeaking ? 1 : ListenerBrightness, isSpeaking ? person.maxScale : person.minScale, newDistance);
    }

    /// <summary>Slowly changes how bright and how large the character is, and where it stands.</summary>
    void ChangeTo(float newBrightness, float newScale, float newDistance)
    {
        Object.StopMotion(this);  // ends the last change, but not the character's entrance
        Object.Animate(() => brightness, v => brightness = (float)v, newBrightness, ChangeSeconds).Named(this);
        Object.Animate(() => scale, v => scale = (float)v, newScale, ChangeSeconds).With(Ease.OutBack).Named(this);
        Object.Animate(() => distance, v => distance = (float)v, newDistance, ChangeSeconds).Named(this);
    }

    /// <summary>Shows a new character here, and lets it slide in from the edge of the screen.</summary>
    /// <param name="newDistance">How far from the middle of the screen the character will stand.</param>
    void Enter(DialogConfig person, bool isSpeaking, float newDistance)
    {
        shownPerson = person;
        string name = person.CharImage!;
        string skin = person.Skin.Length > 0 ? person.Skin : SkinInTown(name);
        puppet.Name = name;
        puppet.Skin = skin;
        puppet.On = true;

        brightness = isSpeaking ? 1 : ListenerBrightness;
        scale = person.minScale;  // everybody starts as small as a listener; a speaker then grows
        distance = newDistance;
        arrivedShare = 0;
        Object.StopMotion();  // the character who stood here before may still have been moving
        Object.Animate(0, 1, SlideSeconds, v => arrivedShare = (float)v).With(Ease.OutCubic);
    }

    /// <summary>Finds out what the character currently wears in the town, because the story can change a character's clothes.</summary>
    string SkinInTown(string name)
    {
        var figure = Run.Root.FindAllBelow<Puppet>().FirstOrDefault(figure => figure.Name == name && figure.Skin.Length > 0);
        return figure?.Skin ?? "";
    }

    /// <summary>Starts an animation. One that is repeated anyway isn't started again, so that it doesn't jump.</summary>
    void Play(string animation)
    {
        bool isPlaying = puppet.CurrentAnimation() is { Loops: true } current
            && current.Name.Equals(animation, StringComparison.OrdinalIgnoreCase);
        if (!isPlaying) puppet.Play(animation);
    }

    public void Clear()
    {
        shownPerson = null;
        puppet.On = false;
        puppet.Clear();
    }

    /// <param name="dialogueVisibility">
    /// How visible the whole dialogue is, from 0 to 1. While the dialogue fades out, the character slides out of the screen, because a
    /// puppet has too many parts to fade.
    /// </param>
    /// <param name="extraWidth">How much wider than usual the window is on each side.</param>
    public void Place(float dialogueVisibility, float extraWidth)
    {
        if (shownPerson == null) return;
        float shareInside = Math.Min(arrivedShare, dialogueVisibility);
        float slide = (1 - shareInside) * (SlideDistance + extraWidth);  // the edge of a wider window is farther away
        float shift = Math.Min(extraWidth, MaxShift);  // in a wider window the characters stand a little further outside
        float x = distance + shownPerson.Outward + shift + slide;  // Outward: a character with a long body needs more room
        Object.Position = new(side * x, -shownPerson.Sink, 0);  // the feet are below the edge of the screen
        Object.Scale = new(-side * scale, scale, 1);  // on the right side the puppet is mirrored
        byte grey = (byte)MathF.Round(255 * brightness);
        puppet.Tint = new SKColor(grey, grey, grey);
    }
}
