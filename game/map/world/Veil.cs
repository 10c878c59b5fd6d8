namespace Wemble.Map;

/// <summary>Darkens the whole map at dusk or at night. It moves with the map, so that dragging the map needs no new drawing.</summary>
sealed class Veil(bool isNight) : Drawable
{
    const float HalfSize = 4096;

    /// <summary>How dark the map is, from 0 to 1. Lamps use this value as their brightness.</summary>
    public float Darkness => Alpha * (isNight ? 1 : .45f);

    protected override void Enabled() => Run.Get<MapVeils>().All.Add(this);
    protected override void Disabled() => Run.Get<MapVeils>().All.Remove(this);

    protected override void Paint(Painter p) =>
        p.MultiplyColour(new(-HalfSize, -HalfSize, HalfSize, HalfSize), isNight ? 0xFF96A4EC : 0xFFFFDCC8);
}

/// <summary>Keeps all veils of the map, so that lamps know how dark it is.</summary>
sealed class MapVeils
{
    public List<Veil> All { get; } = [];

    /// <summary>The darkness of the darkest veil. 0 by day.</summary>
    public float Darkness
    {
        get
        {
            float greatest = 0;
            foreach (var veil in All) greatest = Math.Max(greatest, veil.Darkness);
            return greatest;
        }
    }
}
