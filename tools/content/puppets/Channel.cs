namespace Wemble.ContentBuilder;

/// <summary>What a line of an animation can change about a bone. The text files use these names in lower case.</summary>
enum Channel
{
    /// <summary>Moves the bone, in pixels of the drawing.</summary>
    Right, Up,

    /// <summary>Rotates the bone, in degrees.</summary>
    Turn,

    /// <summary>Slants the bone, in degrees.</summary>
    Lean,

    /// <summary>A factor for the size.</summary>
    Grow,

    /// <summary>Factors for the width and the height.</summary>
    Wide, Tall,

    /// <summary>Makes the bone wider and flatter at the same time. 0 changes nothing.</summary>
    Squash,
    Alpha,

    /// <summary>Covers the bone with a colour.</summary>
    Tint,

    /// <summary>Chooses the look, which is another picture.</summary>
    Show,
}

static class Channels
{
    public static readonly IReadOnlyDictionary<string, Channel> ByName =
        Enum.GetValues<Channel>().ToDictionary(channel => channel.ToString().ToLowerInvariant());

    /// <summary>The value that changes nothing: 1 for factors, 0 for the others.</summary>
    public static double NeutralValue(this Channel channel) =>
        channel is Channel.Grow or Channel.Wide or Channel.Tall or Channel.Alpha ? 1 : 0;
}
