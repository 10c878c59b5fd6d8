namespace Wemble.Host;

/// <summary>
/// The default look of texts. The game's theme sets <see cref="Apply"/> once, and every new label of a screen is passed to it.
/// </summary>
public sealed class TextTheme
{
    public Action<Label> Apply { get; set; } = _ => { };
}
