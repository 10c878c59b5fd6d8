using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    const double CopiedSeconds = 2;

    /// <param name="hint">Shown while it is empty.</param>
    /// <param name="done">Enter was pressed.</param>
    public static Field Field(float width, string text, string hint, Action<string>? done = null)
    {
        var field = Part("field", new Field(text, hint)).Pad(32, 0).Size(width, 86).On("text-field");
        if (done != null) field.Submitted += done;
        return field;
    }

    /// <summary>A line to take along: its button copies it, and the line says so for a moment.</summary>
    /// <param name="copied">What lands on the clipboard.</param>
    public static Component CopyLine(string words, string copied, float width)
    {
        var line = Text(words).Sized(34).OneLine().To(Side.Start);
        return Row(16, line.Grow(), IconButton("icon-copy", () => Copy(line, copied), size: 74)).Pad(32, 8, 14, 8).Size(width, 96).On("text-field");
    }

    static void Copy(Label line, string copied)
    {
        string words = line.Text;
        Run.Current.Get<Device>().Clipboard = copied;
        if (words == LocalizationTerms.Meta.Popup.Setting.TextCopied) return;
        line.Text = LocalizationTerms.Meta.Popup.Setting.TextCopied;
        line.Object.Later(CopiedSeconds, () => line.Text = words);
    }

    /// <summary>Tabs on the upper edge of a panel, the first where reading begins.</summary>
    public static TabRow Tabs(int open, Action<int> opened, params ReadOnlySpan<string> names)
    {
        var tabs = new Component[names.Length];
        for (int i = 0; i < tabs.Length; i++)
        {
            int index = i;
            tabs[i] = Layers(Text(names[i]).Sized(38).OneLine()).Pad(20, 0).Size(TabRow.TabWidth, 82).On("tab").Tap(() => opened(index)).Down().Named(names[i]);
        }
        return Part("tabs", new TabRow(tabs, open)).Holding(Row(TabRow.Gap, tabs));
    }
}
