using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>A few words that rise over the settings and go again.</summary>
sealed class FloatingLabel : Component
{
    const double EnterSeconds = .2, StaySeconds = 2;

    Label words = null!;

    public static FloatingLabel Make()
    {
        var label = new FloatingLabel { words = Text("") };
        Part("label", label).Holding(Strip(label.words, 420, 92, size: 44)).Object.Active = false;
        return label;
    }

    /// <summary>Shown again, it stays its whole time anew.</summary>
    public void Show(string text)
    {
        words.Text = text;
        Object.StopMotion();
        (Object.Active, Object.Scale) = (true, default);
        Object.ScaleTo(1, EnterSeconds).With(Ease.OutBack);
        Object.Later(EnterSeconds + StaySeconds, () => Object.Active = false);
    }
}
