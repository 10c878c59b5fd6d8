namespace Wemble.Foundation;

/// <summary>The object that an entity stands for.</summary>
public interface IEntityKey
{
    string GetName();
}

/// <summary>A copy: later changes are not seen in it.</summary>
/// <param name="Index">Its slot; -1 in a free one.</param>
/// <param name="Archetype">A character for each known type of component: '1' where the entity has one.</param>
public readonly record struct Entity(int Index, IEntityKey? Key, string Archetype)
{
    public static readonly Entity Free = new(-1, null, "");

    public bool IsFree => Index < 0;
    public string Name => Key?.GetName() ?? "";
    internal Entity With(int position, bool has) => this with { Archetype = $"{Archetype[..position]}{(has ? '1' : '0')}{Archetype[(position + 1)..]}" };
}
