using System.Numerics;
using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// One target in the target panel: its icon and how many items are left. A reached target shows a tick instead of the number.
/// </summary>
sealed class TargetRow(LevelTargetManager targets, LevelTarget target, SceneObject icon, SceneObject tick) : Component
{
    const double SecondsBetweenSparks = .15;
    double lastSparksTime = double.NegativeInfinity;

    public LevelTarget Target { get; } = target;

    /// <summary>The world position that collected items fly to.</summary>
    public Vector3 IconPosition => icon.WorldPosition;

    /// <param name="hasTwoColumns">Another target stands beside this one. It gets half the width, with the number below the icon.</param>
    public static Component Make(LevelTargetManager targets, LevelTarget target, Look look, bool hasTwoColumns)
    {
        var icon = Icon(Run.Current.Get<SpriteContainer>().GetSpriteByType(target.Type, target.Color), 80);
        var tick = Icon("icon-check", 56);
        var count = Layers(Text("").Shows(() => target.Left, left => left > 0 ? Digits(left) : "").Sized(52).OneLine(), tick).Grow();
        Component row = hasTwoColumns
            ? Column(0, icon, count).Inset(look).Pad(6, 6).Size(103, 146)
            : Row(8, icon, count).Inset(look).Pad(14, 6).Size(216, 92);
        row.Object.Add(new TargetRow(targets, target, icon.Object, tick.Object));
        return row;
    }

    protected override void Enabled()
    {
        tick.Active = Target.IsReached;
        targets.TargetDecreased += OnTargetDecreased;
    }

    protected override void Disabled() => targets.TargetDecreased -= OnTargetDecreased;

    void OnTargetDecreased(ItemType type, MatchType colour)
    {
        if (targets.TargetOf(type, colour) != Target) return;
        icon.StopMotion(complete: true);
        icon.Sequence().Then(icon.ScaleTo(.7f, .2)).Then(icon.ScaleTo(1, .2).With(Ease.OutBack));
        ThrowSparks();

        bool isNewlyReached = Target.IsReached && !tick.Active;
        if (!isNewlyReached) return;
        tick.Active = true;
        tick.Scale = default;
        tick.ScaleTo(1, .3).With(Ease.OutBack);
    }

    /// <summary>After a combo dozens of items arrive together. Sparks for each of them would hide the icon and the number.</summary>
    void ThrowSparks()
    {
        if (Clock.Time - lastSparksTime < SecondsBetweenSparks) return;
        lastSparksTime = Clock.Time;
        icon.StartBurst("target-reached");
    }
}
