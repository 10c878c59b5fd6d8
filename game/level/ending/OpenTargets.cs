using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>The targets that are not reached yet, with their numbers.</summary>
static class OpenTargets
{
    const int Most = 4;

    public static Component Make(LevelManager level, Look look, float width) =>
        Row(40, Each(level.Targets.GetTargets().Where(target => !target.IsReached).Take(Most), Show)).Inset(look).AtLeast(width, 130);

    static Component Show(LevelTarget target) =>
        Row(8, Icon(Run.Current.Get<SpriteContainer>().GetSpriteByType(target.Type, target.Color), 88), Text(Digits(target.Left)).Sized(50).OneLine());
}
