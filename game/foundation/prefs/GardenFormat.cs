namespace Wemble.Foundation;

/// <summary>
/// The format version of everything that the game stores. It is one of the stored values, so both the save on this computer and the cloud
/// save contain it. An older version of the game refuses to load a save with a newer format.
/// </summary>
public static class GardenFormat
{
    public const string Key = "garden_form";  // SAVE

    /// <summary>Raise this number if an older version of the game would lose or misread what this version stores.</summary>
    const int Latest = 1;

    public static bool IsNewer(int format) => format > Latest;

    /// <summary>Notes that the player's progress is now stored in the format of this version.</summary>
    public static void MarkAsCurrent()
    {
        if (Stored.Int(Key) < Latest) Stored.Set(Key, Latest);
    }

    /// <summary>Must be called before anything else reads the save.</summary>
    /// <exception cref="NewerSaveException">A newer version of the game has written the save.</exception>
    public static void ThrowIfSaveIsNewer()
    {
        if (IsNewer(Stored.Int(Key))) throw new NewerSaveException();
    }
}

public sealed class NewerSaveException()
    : Exception("This garden was played with a newer version of the game: start that one, or name another data folder with --data.");
