using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Whether chance picks the garden behind the board, and among which pictures.</summary>
public sealed class CoreBackgroundConfig
{
    public bool isAnEnabledFeature { get; set; }
    public List<string> backgroundAddresses { get; set; } = [];

    public static CoreBackgroundConfig Current => LocalizationUtil.LoadConfigsBasedOnGameID<CoreBackgroundConfig>("CoreGameBackground/")[0];

    /// <param name="designed">Stays while the feature is off or names no picture.</param>
    public string ShuffleCoreBackground(string designed, Random chance) =>
        isAnEnabledFeature && backgroundAddresses.Count > 0 ? backgroundAddresses[chance.Next(backgroundAddresses.Count)] : designed;
}
