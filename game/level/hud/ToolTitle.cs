using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Asks the player to choose a cell when a tool is selected.</summary>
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
        bool isNeeded = parts.Grid.SelectedTool != null;
        if (isNeeded == strip.Object.Active) return;
        strip.Object.Active = isNeeded;
        if (isNeeded) strip.Object.Punch(new(.12f, .12f, 0), .3);
    }
}
