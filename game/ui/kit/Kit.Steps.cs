using Wemble.Host;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    /// <summary>One step of an explanation: pictures, and words below them.</summary>
    public static Component StepCard(Component pictures, Component words, float width) => Column(8, pictures, words).Inset().Pad(0, Theme.Inner).Wide(width);

    /// <summary>It is unseen at first, and then grows out of nothing.</summary>
    public static Tween GrowIn(this Component part, double seconds, double after = 0)
    {
        part.Object.Scale = new(0, 0, 1);
        return part.Object.ScaleTo(1, seconds).After(after);
    }
}
