using System.Numerics;
using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>One target in the panel: what it is and how many are left; a tick when none is.</summary>
sealed class TargetRow(LevelTargetManager targets, LevelTarget target, SceneObject icon, SceneObject tick) : Component
{
    const double SecondsBetweenSparks = .15;
    double lastSparks = double.NegativeInfinity;

    public LevelTarget Target { get; } = target;

    /// <summary>Items that count fly here.</summary>
    public Vector3 IconPlace => icon.WorldPosition;

    /// <param name="isPaired">Two targets share a row: each has half the width, and its number below the picture.</param>
    public static Component Make(LevelTargetManager targets, LevelTarget target, Look look, bool isPaired)
    {
        var icon = Icon(Run.Current.Get<SpriteContainer>().GetSpriteByType(target.Type, target.Color), 80);
        var tick = Icon("icon-check", 56);
        var count = Layers(Text("").Shows(() => target.Left, left => left > 0 ? Digits(left) : "").Sized(52).OneLine(), tick).Grow();
        Component row = isPaired ? Column(0, icon, count).Inset(look).Pad(6, 6).Size(103, 146) : Row(8, icon, count).Inset(look).Pad(14, 6).Size(216, 92);
        row.Object.Add(new TargetRow(targets, target, icon.Object, tick.Object));
        return row;
    }

    protected override void Enabled()
    {
        tick.Active = Target.IsReached;
        targets.TargetDecreased += Collected;
    }

    protected override void Disabled() => targets.TargetDecreased -= Collected;

    void Collected(ItemType type, MatchType colour)
    {
        if (targets.TargetOf(type, colour) != Target) return;
        icon.StopMotion(complete: true);
        icon.Sequence().Then(icon.ScaleTo(.7f, .2)).Then(icon.ScaleTo(1, .2).With(Ease.OutBack));
        Sparkle();
        if (!Target.IsReached || tick.Active) return;
        tick.Active = true;
        tick.Scale = default;
        tick.ScaleTo(1, .3).With(Ease.OutBack);
    }

    /// <summary>Dozens arrive together after a combo: sparks for each would hide the icon and its number.</summary>
    void Sparkle()
    {
        if (Clock.Time - lastSparks < SecondsBetweenSparks) return;
        lastSparks = Clock.Time;
        icon.Throw("target-reached");
    }
}
