namespace Wemble.Ui;

/// <summary>content/data/LoadingSprites.json.</summary>
public sealed class LoadingSpritesModel
{
    /// <summary>Hints are shown while a level loads.</summary>
    public required bool IsAnEnabledFeature { get; set; }
    public required string[] Frames { get; set; }
}
