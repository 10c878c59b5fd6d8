using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Whether the picture behind the board is random, and the pictures to choose from.</summary>
public sealed class CoreBackgroundConfig
{
    public bool isAnEnabledFeature { get; set; }
    public List<string> backgroundAddresses { get; set; } = [];

    public static CoreBackgroundConfig Current => LocalizationUtil.LoadConfigsBasedOnGameID<CoreBackgroundConfig>("CoreGameBackground/")[0];

    /// <param name="usualPicture">Returned if random pictures are switched off, or if there are none.</param>
    public string ShuffleCoreBackground(string usualPicture, Random random)
    {
        if (!isAnEnabledFeature || backgroundAddresses.Count == 0) return usualPicture;
        return backgroundAddresses[random.Next(backgroundAddresses.Count)];
    }
}
