using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>One of the three chests, over the bar of its medals.</summary>
sealed class LuckChest(int index, int medals, float size) : View
{
    const int Looks = 3;
    const double StepSeconds = .3;

    double shown = medals;

    public Figure Figure { get; private set; } = null!;

    /// <summary>The bar has this many steps from its first medal to its last.</summary>
    int Steps => index switch { 0 => 2, 1 => 4, _ => 9 };

    public static string PictureOf(int index) => $"luck-chest-{LookOf(index)}";

    static int LookOf(int index) => Math.Min(index + 1, Looks);

    protected override Component Build()
    {
        int capacity = Run.Get<BeginnersLuckLogic>().Config.milestones[index].medalCount;
        Figure = Parts.Figure("luck-chest", size, "idle");
        Figure.Puppet.Skin = $"{LookOf(index)}";
        return Column(8, Figure,
            Bar(size * 1.3f, () => Math.Min(1, (float)shown / (Steps + 1)), () => $"{Digits((int)Math.Round(shown))}/{Digits(capacity)}", height: size * .23f));
    }

    public Tween AddMedal()
    {
        Figure.Puppet.Play("tap");
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        return Object.Value(shown, shown + 1, StepSeconds, now => shown = now);
    }
}
