using System.Numerics;

namespace Wemble.Ui;

/// <summary>A small sign with a number. It is hidden while the number is 0, and jumps when the number changes.</summary>
public sealed class Badge(Func<int> count) : Component
{
    Block block = null!;
    int shownCount;

    protected override void Created() => block = Object.Add(new Block());
    protected override void Started() => Show(count());

    protected override void LateFrame()
    {
        int newCount = count();
        if (newCount == shownCount) return;
        Show(newCount);
        Object.StopMotion(this, complete: true);
        Object.Punch(new Vector3(.3f, .3f, 0), .35, swings: 2).Named(this);
    }

    void Show(int number)
    {
        shownCount = number;
        block.Alpha = number > 0 ? 1 : 0;
    }
}
