namespace Wemble.Ui;

/// <summary>The content of <c>content/data/LoadingSprites.json</c>.</summary>
public sealed class LoadingSpritesModel
{
    /// <summary>Whether hints are shown while a level is loaded.</summary>
    public required bool IsAnEnabledFeature { get; set; }

    /// <summary>The names of the pictures that can frame a hint.</summary>
    public required string[] Frames { get; set; }
}
