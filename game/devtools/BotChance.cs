namespace Wemble.DevTools;

/// <summary>
/// The random numbers of the bots. Bots don't draw from the run's other random numbers, because those decide which tiles fall: with the
/// same seed, every bot must get the same level.
/// </summary>
public sealed class BotChance(Run run) : Random(run.Setup.Seed ^ 0xB07);
