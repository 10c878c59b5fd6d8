namespace Wemble.Map;

/// <summary>Dusk or night over the whole map. It is fixed to the world, so that dragging paints nothing anew.</summary>
sealed class Veil(bool isNight) : Drawable
{
    const float Reach = 4096;

    /// <summary>How brightly lamps shine through it.</summary>
    public float Darkness => Alpha * (isNight ? 1 : .45f);

    protected override void Enabled() => Run.Get<Nightfall>().Veils.Add(this);
    protected override void Disabled() => Run.Get<Nightfall>().Veils.Remove(this);

    protected override void Paint(Painter p) => p.MultiplyColour(new(-Reach, -Reach, Reach, Reach), isNight ? 0xFF96A4EC : 0xFFFFDCC8);
}

/// <summary>The veils that lie over the map.</summary>
sealed class Nightfall
{
    public List<Veil> Veils { get; } = [];

    public float Darkness
    {
        get
        {
            float most = 0;
            foreach (var veil in Veils) most = Math.Max(most, veil.Darkness);
            return most;
        }
    }
}
