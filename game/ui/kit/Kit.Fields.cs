using Wemble.Host;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    /// <param name="hint">Shown while it is empty.</param>
    /// <param name="done">Enter was pressed.</param>
    public static Field Field(float width, string text, string hint, Action<string>? done = null)
    {
        var shown = Text("").OneLine().To(Side.Start);
        var caret = Plate(Theme.Ink, 2).Size(4, 46).At(0, .5f, 32);
        var field = Part("field", new Field(shown, caret, text, hint)).Holding(shown.Fill(), caret).Pad(32, 0).Size(width, 86).On(Picture("text-field"));
        if (done != null) field.Done += done;
        return field;
    }

    /// <summary>Tabs on the upper edge of a panel, the first where reading begins.</summary>
    public static TabRow Tabs(int open, Action<int> opened, params ReadOnlySpan<string> names)
    {
        var tabs = new Component[names.Length];
        for (int i = 0; i < tabs.Length; i++)
        {
            int index = i;
            tabs[i] = Layers(Text(names[i]).Sized(38).OneLine()).Pad(20, 0).Size(218, 82).On(Picture("tab")).Tap(() => opened(index)).Down().Named(names[i]);
        }
        return Part("tabs", new TabRow(tabs, open)).Holding(Row(14, tabs));
    }
}
