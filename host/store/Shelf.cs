namespace Wemble.Host;

/// <summary>One name on two shelves is two values. SAVE: the numbers stand in the file.</summary>
enum Shelf
{
    Plain = 0, Encrypted = 1, Protected = 2,
}

/// <summary>A value to write; null: to delete.</summary>
readonly record struct Change(Shelf Shelf, string Name, object? Value);
