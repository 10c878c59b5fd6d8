namespace Wemble.Host;

/// <summary>
/// Tells to which of the three stores in <see cref="Prefs"/> a value belongs. Each store can have a value with the same name. SAVE: don't
/// change the numbers, because the save file contains them.
/// </summary>
enum Shelf
{
    Plain = 0, Encrypted = 1, Protected = 2,
}

/// <summary>A value that has to be written to the save file. If it is null, the stored value is deleted.</summary>
readonly record struct Change(Shelf Shelf, string Name, object? Value);
