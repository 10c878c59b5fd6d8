using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Asks for a cell while a tool waits for one. A lesson says it in its own words.</summary>
sealed class ToolTitle(LevelParts parts) : View
{
    Component strip = null!;

    protected override Component Build()
    {
        strip = Strip(Text(LocalizationTerms.Core.Powerup.SelectTileText), width: 720, height: 58);
        strip.Object.Active = false;
        return Layers(strip);
    }

    protected override void Frame()
    {
        bool isAsking = parts.Grid.SelectedTool != null && parts.Lesson is not { IsTutorialShown: true };
        if (isAsking == strip.Object.Active) return;
        strip.Object.Active = isAsking;
        if (isAsking) strip.Object.Punch(new(.12f, .12f, 0), .3);
    }
}
