namespace Wemble.Foundation;

/// <summary>
/// The form of all that the game stores. It lies among the values, so it is told by the save as by an upload. An older version of the game leaves a garden
/// of a newer form alone.
/// </summary>
public static class GardenFormat
{
    public const string Key = "garden_form";  // SAVE

    /// <summary>Raise it where an older version would lose or misread what this one stores.</summary>
    const int Latest = 1;

    public static bool IsNewer(int form) => form > Latest;

    /// <summary>From now on the garden is of this version's form.</summary>
    public static void MarkAsCurrent()
    {
        if (Stored.Int(Key) < Latest) Stored.Set(Key, Latest);
    }

    /// <summary>Before anything else looks at the save.</summary>
    /// <exception cref="NewerSaveException">A newer version of the game has written it.</exception>
    public static void Check()
    {
        if (IsNewer(Stored.Int(Key))) throw new NewerSaveException();
    }
}

public sealed class NewerSaveException() : Exception("This garden was played with a newer version of the game: start that one, or name another data folder with --data.");
