using Wemble.Host;

namespace Wemble.Passes;

/// <summary>The season's pass. SAVE: the key name.</summary>
public sealed class SeasonPassContainer(Run run) : Pass("pass-medal")
{
    const string CollectedKey = "season_pass_collected_point";

    public override int CollectedPoint
    {
        get => run.Get<Prefs>().Int(CollectedKey);
        set
        {
            run.Get<Prefs>().Set(CollectedKey, value);
            run.Get<Prefs>().Save();
        }
    }
}
