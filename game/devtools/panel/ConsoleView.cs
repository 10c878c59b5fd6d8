/*
 * Mirrors the run's log in a scrolling list and offers a button that copies it. Build makes the
 * list empty; Frame fills it again whenever the number of log entries has changed. MakeLine
 * supplies a label and a callback that puts a line's text and colour into it. ColourOf judges only
 * by the wording, so messages written elsewhere depend on these patterns.
 */
using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.DevTools;

/// <summary>The console at the bottom of the panel. It shows the last lines of the log, with the newest one at the bottom.</summary>
sealed class ConsoleView(float width) : View
{
    /// <summary>
    /// MaxEntries counts log entries, not rows: an entry of three lines takes three rows.
    /// </summary>
    const int MaxEntries = 200, MaxLettersPerLine = 200;
    const float LineHeight = 36, SpaceForCopyButton = 150;
    static readonly SKColor ground = new(0xFF3A2140);
    static readonly SKColor successColour = new(0xFFA4E85A), warningColour = new(0xFFFFC928), errorColour = new(0xFFFF7D7D);

    RowList<string> lines = null!;
    /// <summary>
    /// No count equals -1, so the first fill happens even if the log is still empty.
    /// </summary>
    int shownLogCount = -1;

    IEnumerable<string> LastEntries => Run.Log.TakeLast(MaxEntries);

    protected override Component Build() => Row(Theme.Inner,
            lines = Rows<string>([], LineHeight, MakeLine).Size(width - SpaceForCopyButton, 5 * LineHeight),
            Kit.IconButton("icon-copy", () => Run.Get<Device>().Clipboard = string.Join('\n', LastEntries), size: 72).Named("copy"))
        .Pad(24, 10).Wide(width).On(ground, cornerRadius: 24);

    ListRow<string> MakeLine()
    {
        var label = DebugPanel.TextLabel("", 24, Theme.White).Wide(width - SpaceForCopyButton);
        return new(label, line =>
        {
            // The minimum keeps the range inside the text: 50 letters stay 50, and 350 are cut to
            // 200. The copy button still copies the whole entry.
            label.Text = line[..Math.Min(line.Length, MaxLettersPerLine)];
            label.Colour = ColourOf(line);
        });
    }

    static SKColor ColourOf(string line)
    {
        // The first match wins. RunAction's "error in ..." lands here, and OptionRow's "Warning:
        // ..." in the next check.
        if (line.StartsWith("error", StringComparison.OrdinalIgnoreCase) || line.Contains(" Err: ")) return errorColour;
        if (line.StartsWith("Warning", StringComparison.Ordinal)) return warningColour;
        if (line.StartsWith("There is no", StringComparison.OrdinalIgnoreCase)) return warningColour;
        if (line.EndsWith(" only.")) return warningColour;  // such as "Works on the map only."
        return line.EndsWith(": done") ? successColour : Theme.White;
    }

    protected override void Frame()
    {
        if (shownLogCount == Run.Log.Count || lines == null) return;
        shownLogCount = Run.Log.Count;
        // Each line is coloured by itself, so the second line of an error doesn't inherit the
        // first one's colour.
        lines.Replace(LastEntries.SelectMany(entry => entry.Split('\n', StringSplitOptions.RemoveEmptyEntries)));
        if (shownLogCount > 0) lines.ScrollToItem(lines.Items.Count - 1);
    }
}
