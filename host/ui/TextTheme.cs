namespace Wemble.Host;

/// <summary>How texts look that say nothing else. The game's theme sets it once.</summary>
public sealed class TextTheme
{
    public Action<Label> Apply { get; set; } = _ => { };
}
