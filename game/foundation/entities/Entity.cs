namespace Wemble.Foundation;

/// <summary>The object of the map that an entity represents.</summary>
public interface IEntityKey
{
    string GetName();
}

/// <summary>An entity of the map. This is a copy of the pool's data: it doesn't show later changes.</summary>
/// <param name="Index">The entity's index in the pool. -1 in an unused slot.</param>
/// <param name="Archetype">
/// Tells which components the entity has: one character for each known type, '1' if it has one and '0' if not.
/// </param>
public readonly record struct Entity(int Index, IEntityKey? Key, string Archetype)
{
    public static readonly Entity Free = new(-1, null, "");

    public bool IsFree => Index < 0;
    public string Name => Key?.GetName() ?? "";

    /// <summary>Returns the entity with one changed character in its archetype.</summary>
    internal Entity WithArchetypeFlag(int position, bool hasComponent)
    {
        char character = hasComponent ? '1' : '0';
        return this with { Archetype = $"{Archetype[..position]}{character}{Archetype[(position + 1)..]}" };
    }
}
