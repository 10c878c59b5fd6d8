using Wemble.Events;
using Wemble.Host;
using static Wemble.Host.Parts;

namespace Wemble.Level;

/// <summary>The specials that the streak of wins brings, side by side.</summary>
static class StreakGifts
{
    const double Apart = .15;

    public static int Count => HotStreakLogic.IsActive() ? HotStreakLogic.GetLevel() : 0;

    public static Component Make(float size) => Row(size * .2f, [.. new[] { "rocket", "bomb", "pinwheel-neutral" }.Take(Count).Select((name, i) => Icon(name, size).PopsIn(Apart * (i + 1)))]);
}
