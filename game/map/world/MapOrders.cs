namespace Wemble.Map;

/// <summary>
/// The drawing order on the map: higher numbers are drawn over lower ones. The gaps leave room for sorting the things of one group.
/// Everything up to -100 is ground, which is drawn once and kept for the next frames.
/// </summary>
public static class MapOrders
{
    public const int RuinedGround = -90_000, RestoredGround = -80_000;

    /// <summary>Flowers and bare earth, the water channel, the scenery behind the old walls, and things that lie on the ground.</summary>
    public const int Patches = -70_000, Channel = -60_000, Outside = -50_000, Lying = -20_000;

    /// <summary>
    /// Things that stand upright, things that fly or lie on others, things that cover even the mist, the darkness at night, lamps that
    /// shine through it, and particle effects.
    /// </summary>
    public const int Standing = 200_000, Air = 600_000, OverMist = 1_400_000, Veil = 1_800_000, Lights = 1_850_000, Bursts = 1_900_000;
}
