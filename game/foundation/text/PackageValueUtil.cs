namespace Wemble.Foundation;

/// <summary>Sorts purchases into tiers by their price in toman.</summary>
public static class PackageValueUtil
{
    public static short FindPackageValue(int price) => price switch
    {
        0 => 0,
        < 5_000 => 1,
        < 10_000 => 2,
        < 20_000 => 3,
        < 30_000 => 4,
        < 50_000 => 5,
        < 70_000 => 6,
        < 100_000 => 7,
        _ => 8,
    };
}
