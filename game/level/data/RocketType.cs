namespace Wemble.Level;

/// <summary>
/// The direction whose chance a level sets with <see cref="SpwanDataModel.RocketChance"/>. With Ignore, both directions are equally likely.
/// SAVE: don't change the numbers, because level files store them.
/// </summary>
public enum RocketType
{
    Ignore = 0, Horizontal = 1, Vertical = 2,
}
