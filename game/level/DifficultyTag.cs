using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Level;

/// <summary>The coloured ribbon that marks a hard or super hard level, around a text or a prize.</summary>
static class DifficultyTag
{
    public static Component Of(Look look, Component inside) =>
        Layers(inside).Pad(30, 0, 30, 8).On("tag" + look.Ending).Named("tag");
}
