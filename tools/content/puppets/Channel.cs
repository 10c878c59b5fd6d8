namespace Wemble.ContentBuilder;

/// <summary>What a line of an animation can move. Names as they are written.</summary>
enum Channel { Right, Up, Turn, Lean, Grow, Wide, Tall, Squash, Alpha, Tint, Show }

static class Channels
{
    public static readonly IReadOnlyDictionary<string, Channel> ByName =
        Enum.GetValues<Channel>().ToDictionary(c => c.ToString().ToLowerInvariant());

    /// <summary>Where nothing moves.</summary>
    public static double Rest(this Channel channel) => channel is Channel.Grow or Channel.Wide or Channel.Tall or Channel.Alpha ? 1 : 0;
}
