namespace Wemble.Meta;

/// <summary>Which town the map shows: the one that stars wake, until the story can be played in the other.</summary>
public sealed class TownChoice
{
    public bool IsNew { get; set; }
}
