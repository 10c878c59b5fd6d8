using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>A short message that appears over the settings and disappears after two seconds.</summary>
sealed class FloatingLabel : Component
{
    const double GrowSeconds = .2, StaySeconds = 2;

    Label words = null!;

    public static FloatingLabel Make()
    {
        var label = new FloatingLabel { words = Text("") };
        Part("label", label).Holding(Strip(label.words, 420, 92, size: 44)).Object.Active = false;
        return label;
    }

    public void Show(string text)
    {
        words.Text = text;
        Object.StopMotion();
        Object.Active = true;
        Object.Scale = default;
        Object.ScaleTo(1, GrowSeconds).With(Ease.OutBack);
        Object.Later(GrowSeconds + StaySeconds, () => Object.Active = false);
    }
}
