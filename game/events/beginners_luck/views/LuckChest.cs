using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>A chest of beginner's luck, with a bar below it that shows how many medals are in it.</summary>
/// <param name="index">Which of the chests it is, from 0.</param>
sealed class LuckChest(int index, int medals, float size) : View
{
    const int PictureCount = 3;
    const double SecondsPerMedal = .3;

    /// <summary>The number of medals that the bar shows. It moves from one number to the next while a medal is added.</summary>
    double shownMedals = medals;

    public Figure Figure { get; private set; } = null!;

    /// <summary>With this many medals the bar is drawn full, whatever the configuration says.</summary>
    int MedalsInFullBar => index switch { 0 => 3, 1 => 5, _ => 10 };

    public static string PictureOf(int index) => $"luck-chest-{PictureNumber(index)}";

    /// <summary>Chests after the third one look like the third.</summary>
    static int PictureNumber(int index) => Math.Min(index + 1, PictureCount);

    protected override Component Build()
    {
        int capacity = Run.Get<BeginnersLuckLogic>().Config.milestones[index].medalCount;
        Figure = Parts.Figure("luck-chest", size, "idle");
        Figure.Puppet.Skin = $"{PictureNumber(index)}";
        return Column(8, Figure, Bar(size * 1.3f, FilledShare, MedalText, height: size * .23f));

        float FilledShare() => Math.Min(1, (float)shownMedals / MedalsInFullBar);
        string MedalText() => $"{Digits((int)Math.Round(shownMedals))}/{Digits(capacity)}";
    }

    /// <summary>Called when a medal has reached the chest.</summary>
    public void Jolt()
    {
        Figure.Puppet.Play("tap");
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
    }

    /// <summary>Moves the bar on by one medal.</summary>
    public Tween AddMedal() => Object.Animate(shownMedals, shownMedals + 1, SecondsPerMedal, count => shownMedals = count);
}
