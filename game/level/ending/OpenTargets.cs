using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Shows in a dialog which targets aren't reached yet, and how many items are left of each.</summary>
static class OpenTargets
{
    const int MaxTargets = 4;

    public static Component Make(LevelManager level, Look look, float width)
    {
        var openTargets = level.Targets.GetTargets().Where(target => !target.IsReached).Take(MaxTargets);
        return Row(40, Each(openTargets, Show)).Inset(look).AtLeast(width, 130);
    }

    static Component Show(LevelTarget target)
    {
        var icon = Icon(Run.Current.Get<SpriteContainer>().GetSpriteByType(target.Type, target.Color), 88);
        return Row(8, icon, Text(Digits(target.Left)).Sized(50).OneLine());
    }
}
