namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// Fast random numbers that are the same for the same seed in every version of .NET, so that the same text file always gives the same
/// sound.
/// </summary>
struct StableRandom(int seed)
{
    uint state = (uint)seed * 2654435761 + 0x9E3779B9;

    /// <summary>Returns the next number, from -1 to 1. The shifts are those of the usual xorshift generator.</summary>
    public float NextSigned()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / int.MaxValue);
    }

    /// <summary>The usual FNV-1a hash. That of .NET would differ from run to run.</summary>
    public static int SeedFrom(string name)
    {
        uint hash = 2166136261;
        foreach (char letter in name) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }
}
