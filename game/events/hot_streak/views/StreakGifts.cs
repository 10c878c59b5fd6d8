using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Events;

/// <summary>The specials that the streak of wins brings, side by side.</summary>
static class StreakGifts
{
    const double Apart = .15;

    public static int Count => HotStreakLogic.Boosters.Length;

    public static Component Make(float size) => Row(size * .2f,
        HotStreakLogic.Boosters.Select(kind => Icon(Run.Current.Get<SpriteContainer>().GetSpriteByType(kind), size)).PopInTurn(Apart, Apart));
}
