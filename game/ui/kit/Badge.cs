using System.Numerics;

namespace Wemble.Ui;

/// <summary>Hides at 0 and hops when its number changes.</summary>
public sealed class Badge(Func<int> count) : Component
{
    Block block = null!;
    int shown;

    protected override void Created() => block = Object.Add(new Block());
    protected override void Started() => Show(count());

    protected override void LateFrame()
    {
        int now = count();
        if (now == shown) return;
        Show(now);
        Object.StopMotion(this, complete: true);
        Object.Punch(new Vector3(.3f, .3f, 0), .35, swings: 2).Named(this);
    }

    void Show(int number)
    {
        shown = number;
        block.Alpha = number > 0 ? 1 : 0;
    }
}
