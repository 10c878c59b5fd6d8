using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.DevTools;

/// <summary>The last lines of the log, the newest below.</summary>
sealed class ConsoleView(float width) : View
{
    const int MostLines = 200, MostLetters = 200;
    const float LineHeight = 36;
    static readonly SKColor ground = new(0xFF3A2140), done = new(0xFFA4E85A), warning = new(0xFFFFC928), error = new(0xFFFF7D7D);

    RowList<string> lines = null!;
    int shown = -1;

    IEnumerable<string> Last => Run.Log.TakeLast(MostLines);

    protected override Component Build() => Row(Theme.Inner,
            lines = Rows<string>([], LineHeight, Line).Size(width - 150, 5 * LineHeight),
            Kit.IconButton("icon-copy", () => Run.Get<Device>().Clipboard = string.Join('\n', Last), size: 72).Named("copy"))
        .Pad(24, 10).Wide(width).On(ground, round: 24);

    ListRow<string> Line()
    {
        var label = DebugPanel.Words("", 24, Theme.White).Wide(width - 150);
        return new(label, line => (label.Text, label.Colour) = (line[..Math.Min(line.Length, MostLetters)], ColourOf(line)));
    }

    static SKColor ColourOf(string line) =>
        line.StartsWith("error", StringComparison.OrdinalIgnoreCase) || line.Contains(" Err: ") ? error
        : line.StartsWith("Warning", StringComparison.Ordinal) || line.StartsWith("There is no", StringComparison.OrdinalIgnoreCase) || line.EndsWith(" only.") ? warning
        : line.EndsWith(": done") ? done : Theme.White;

    protected override void Frame()
    {
        if (shown == Run.Log.Count || lines == null) return;
        shown = Run.Log.Count;
        lines.Replace(Last.SelectMany(entry => entry.Split('\n', StringSplitOptions.RemoveEmptyEntries)));
        if (shown > 0) lines.Show(lines.Items.Count - 1);
    }
}
