namespace Wemble.Host;

/// <summary>How texts look that say nothing else. The game's theme sets it once.</summary>
public sealed class Lettering
{
    public Action<Label> Apply { get; set; } = _ => { };
}
