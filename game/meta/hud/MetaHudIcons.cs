using Wemble.Host;

namespace Wemble.Meta;

/// <summary>
/// What features show at the edges of the map's screen: each adds the maker of its icon when it is set up; null means not now.
/// </summary>
public sealed class MetaHudIcons
{
    /// <summary>Below the counters.</summary>
    public List<Func<Component?>> SpecialOffers { get; } = [];

    /// <summary>Below the settings, on the other side.</summary>
    public List<Func<Component?>> LeftIcons { get; } = [];
}
