using Wemble.Board;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.DevTools;

// These are empty: they do nothing, and no scene holds them. They keep the names for trials with compression, learning bots and seeds.

public sealed class TestCompression : Component;

public sealed record MyClass(int i, string str);

public sealed class BotTestDataPref : Component;

public sealed class RLAgent : Component;

public sealed class RLAgentRefrenceContainer(LevelManager level, Grid grid) : Component
{
    public LevelManager _LevelManager => level;
    public Grid _Grid => grid;
}

public sealed class SeedAllocationRunner : Component;
