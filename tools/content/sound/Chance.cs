namespace Wemble.ContentBuilder.Sound;

/// <summary>Fast random numbers that stay the same for ever: the same text must give the same bytes.</summary>
struct Chance(int seed)
{
    uint state = (uint)seed * 2654435761 + 0x9E3779B9;

    /// <summary>From -1 to 1.</summary>
    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / int.MaxValue);
    }

    public static int Seed(string name)
    {
        uint hash = 2166136261;
        foreach (char c in name) hash = (hash ^ c) * 16777619;
        return (int)hash;
    }
}
