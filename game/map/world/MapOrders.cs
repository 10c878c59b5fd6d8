namespace Wemble.Map;

/// <summary>What lies over what on the map. Those below 0 are the ground, which is kept from frame to frame; each has room for its own order.</summary>
public static class MapOrders
{
    public const int DryGround = -90_000, GreenGround = -80_000, Patches = -70_000, Channel = -60_000, Outside = -50_000, Lying = -20_000;
    public const int Standing = 200_000, Air = 600_000, Above = 1_400_000, Veil = 1_800_000, Lights = 1_850_000, Bursts = 1_900_000;
}
