namespace Wemble.DevTools;

/// <summary>
/// Where bots take their chance from. Not from the rules' stream, which decides the tiles, nor from the show's: one more spark
/// somewhere would change every game that a seed gives, and with it the table of the levels.
/// </summary>
public sealed class BotChance(Run run) : Random(run.Setup.Seed ^ 0xB07);
