using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    const double CopiedMessageSeconds = 2.2;

    /// <summary>A text field of one line.</summary>
    /// <param name="hint">Shown while the field is empty.</param>
    /// <param name="submitted">Called with the text when the player presses Enter.</param>
    public static Field Field(float width, string text, string hint, Action<string>? submitted = null)
    {
        var field = Part("field", new Field(text, hint)).Pad(32, 0).Size(width, 86).On("text-field");
        if (submitted != null) field.Submitted += submitted;
        return field;
    }

    /// <summary>A line of text with a button that copies it to the clipboard.</summary>
    /// <param name="textToCopy">What the button puts on the clipboard. It may differ from the words shown.</param>
    public static Component CopyLine(string words, string textToCopy, float width)
    {
        var line = Text(words).Sized(34).OneLine().To(Side.Start);
        return Row(16, line.Grow(), IconButton("icon-copy", () => Copy(line, textToCopy), size: 74))
            .Pad(32, 8, 14, 8).Size(width, 96).On("text-field");
    }

    /// <summary>Copies the text. For a moment the line says "copied".</summary>
    static void Copy(Label line, string textToCopy)
    {
        string words = line.Text;
        Run.Current.Get<Device>().Clipboard = textToCopy;
        if (words == LocalizationTerms.Meta.Popup.Setting.TextCopied) return;  // tapped again while the line still says "copied"
        line.Text = LocalizationTerms.Meta.Popup.Setting.TextCopied;
        line.Object.Later(CopiedMessageSeconds, () => line.Text = words);
    }
}
