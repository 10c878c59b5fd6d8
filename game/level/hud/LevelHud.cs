using System.Numerics;
using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// What frames the board: the level's number and targets on the left, moves and tools on the right. Board and gardener don't
/// turn round with the language, so neither do these sides.
/// </summary>
public sealed class LevelHud(LevelParts parts, LevelSettings settings) : View
{
    public const float GirlWidth = 270, GirlHeight = 340, GirlTop = 740;
    readonly List<TargetRow> rows = [];
    SceneObject girl = null!;
    readonly Dictionary<CoreHighlightItems, Component> lights = [];

    /// <summary>What a lesson can light.</summary>
    public Component? PartOf(CoreHighlightItems item) => lights.GetValueOrDefault(item).Living();

    Look Look => Look.Of(parts.Level.CurrentLevelData.DifficultyUi);

    protected override Component Build()
    {
        rows.Clear();
        return Layers(
            OnTheLeft(Girl(), GirlTop),
            OnTheLeft(lights[CoreHighlightItems.TargetPanel] = Goals(), 44),
            OnTheRight(lights[CoreHighlightItems.MovePanel] = Moves(), 44 - SignAbove),
            OnTheRight(ToolColumn(), 292),
            CurrencyCounter.Make() is { } currency ? OnTheRight(currency, 838) : null,
            OnTheRight(IconButton("icon-settings", settings.Toggle, size: 100).Named("settings"), 920)).Fill();
    }

    protected override void Created()
    {
        parts.Level.Targets.IconPlace = PlaceOf;
        parts.Level.Targets.TargetUpdated += TargetsSet;
    }

    /// <summary>The level sets its targets after the panel stands.</summary>
    void TargetsSet(ItemType type, MatchType colour)
    {
        if (type == ItemType.None) Rebuild();
    }

    Component Girl()
    {
        var girl = Part("toranj", new LevelCharacter(parts.Level, parts.Grid)).Size(GirlWidth, GirlHeight);
        this.girl = girl.Object;
        return girl.Tap(girl.AcknowledgementExpression);
    }

    /// <summary>Away while she explains something in front of it all.</summary>
    public bool IsGirlSeen { set => girl.Active = value; }

    Component Goals()
    {
        int number = parts.Level.CurrentLevelData.LevelNumber;
        return Layers(
            Layers(Column(14,
                [Heading(LocalizationTerms.Core.Level.Target), .. parts.Level.Targets.GetTargets().Select(target => Row(target))])
                .Pad(24, 84, 24, 34).On(Picture("panel"))).Pad(0, 44, 0, 0),
            Plaque(Look, $"{LocalizationTerms.General.Utils.Level} {Digits(number)}", height: 92).Wide(268).At(.5f, 0));
    }

    Component Moves() => Column(-16,
            Heading(LocalizationTerms.Core.Level.Move).OneLine(),
            Text("").Shows(() => Math.Max(0, parts.Level.MoveCount), Digits).Sized(118).Coloured(new(0xFFD9214E), Theme.White).OneLine().Named("moves"))
        .Pad(24, 12 + SignAbove + SignWithin, 24, 16).Size(246, 200 + SignAbove + SignWithin).On(Picture("move-box"));

    /// <summary>The boxes of hard levels bear a sign on their upper edge.</summary>
    float SignAbove => Look == Look.Normal ? 0 : 46;
    float SignWithin => Look == Look.Normal ? 0 : 30;

    Component Row(LevelTarget target)
    {
        var row = TargetRow.Make(parts.Level.Targets, target, Look);
        rows.Add(row.Object.Find<TargetRow>()!);
        return row;
    }

    Component ToolColumn() => Column(26,
        lights[CoreHighlightItems.Trowel] = ToolSlot.Make(parts, new Trowel(parts.Grid), Look),
        lights[CoreHighlightItems.Rake] = ToolSlot.Make(parts, new Rake(parts.Grid), Look),
        lights[CoreHighlightItems.WaterPipe] = ToolSlot.Make(parts, new WaterPipe(parts.Grid), Look));

    Vector3 PlaceOf(ItemType type, MatchType colour)
    {
        var target = parts.Level.Targets.TargetOf(type, colour);
        var icon = rows.Find(row => !row.IsGone && row.Target == target);
        return icon != null ? parts.Camera.Object.Find<LevelCamera>()!.OnceNear(icon.IconPlace) : default;
    }

    Picture Picture(string name) => Run.Get<SpriteContainer>().GetSpriteByDifficulty(name, parts.Level.CurrentLevelData.DifficultyUi);

    bool IsMirrored => Run.Get<Reading>().RightToLeft;
    T OnTheLeft<T>(T part, float y) where T : Component => IsMirrored ? part.At(1, 0, -Theme.Margin, y) : part.At(0, 0, Theme.Margin, y);
    T OnTheRight<T>(T part, float y) where T : Component => IsMirrored ? part.At(0, 0, Theme.Margin, y) : part.At(1, 0, -Theme.Margin, y);
}
