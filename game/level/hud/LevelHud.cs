using System.Numerics;
using SkiaSharp;
using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>What frames the board: the level's number and targets on the left, moves and tools on the right, in both languages.</summary>
public sealed class LevelHud(LevelParts parts, LevelSettings settings) : View
{
    /// <summary>Panels keep closer to the edge than elsewhere: the widest boards need the room.</summary>
    const float GoalsFromEdge = 15, MovesFromEdge = 20;
    const float Top = 44, ToolsFromEdge = 54;
    const double MedalsSeconds = 10, LateCaptionSeconds = 11;
    static readonly SKColor crimson = new(0xFFD9214E), violet = new(0xFF7A36D2);

    readonly List<TargetRow> rows = [];
    readonly Dictionary<CoreHighlightItems, Component> lights = [];
    GirlsCorner girl = null!;
    Component tools = null!, gear = null!;
    Label caption = null!;
    Block medals = null!;
    float captionAlpha = 1, medalsAlpha = 1;

    /// <summary>What a lesson can light.</summary>
    public Component? PartOf(CoreHighlightItems item) => lights.GetValueOrDefault(item).Living();

    Look Look => Look.Of(parts.Level.CurrentLevelData.DifficultyUi);

    protected override Component Build()
    {
        rows.Clear();
        return Layers(
            lights[CoreHighlightItems.TargetPanel] = Goals().FromLeft(0, 0, GoalsFromEdge, Top),
            lights[CoreHighlightItems.MovePanel] = Moves().FromLeft(1, 0, -MovesFromEdge, Look == Look.Normal ? Top : 8),
            tools = ToolColumn().FromLeft(1, 0, -ToolsFromEdge, 304),
            CurrencyCounter.Make()?.FromLeft(1, 0, -MovesFromEdge - 24, 852),
            Part("tool title", new ToolTitle(parts)).At(.5f, 0, 0, 22),
            gear = InTheCorner(IconButton("icon-settings", settings.Toggle, size: 100).Named("settings"))).Fill();
    }

    /// <summary>Below the tools.</summary>
    public static Component InTheCorner(Component button) => button.FromLeft(1, 1, -ToolsFromEdge - 29, -40);

    protected override void Created()
    {
        girl = GirlsCorner.Open(parts);
        parts.Level.Targets.IconPlace = PlaceOf;
        parts.Level.Targets.TargetUpdated += TargetsSet;
        parts.Level.Won += MakeRoomForTheShow;
    }

    void MakeRoomForTheShow()
    {
        foreach (var part in new[] { tools, gear }) part.Object.ScaleTo(0, .25).With(Ease.InBack);
    }

    protected override void Started()
    {
        if (parts.Stakes.CaptionWaits.Ask().Any()) Begin(ShowCaptionLate());
    }

    /// <summary>At first a running pass has the plaque for its points.</summary>
    IEnumerator<Wait> ShowCaptionLate()
    {
        FadeCaption(0);
        yield return Wait.Until(() => !parts.Stakes.CaptionWaits.Ask().Contains(true));
        Object.Value(1, 0, .5, alpha => medals.Fade = medalsAlpha = (float)alpha).After(MedalsSeconds);
        yield return Wait.Seconds(LateCaptionSeconds);
        Object.Value(0, 1, .5, FadeCaption);
    }

    void FadeCaption(double alpha) => caption.Alpha = captionAlpha = (float)alpha;

    /// <summary>The level sets its targets after the panel stands.</summary>
    void TargetsSet(ItemType type, MatchType colour)
    {
        if (type == ItemType.None) Rebuild();
    }

    /// <summary>Away while she explains something in front of it all.</summary>
    public bool IsGirlSeen { set => girl.Object.Active = value; }

    Component Goals()
    {
        var plaque = Plaque(Look, LevelName.Of(parts.Level.CurrentLevelData.LevelNumber, parts.Level.IsTournamentMode()), height: 92).Wide(262).At(.5f, 0);
        caption = plaque.Object.FindBelow<Label>()!;
        caption.Alpha = captionAlpha;
        var onPlaque = Parts.Row(10, [.. parts.Stakes.PlaqueMedals.Ask()]).At(.5f, .5f, 0, -3);
        medals = onPlaque.Object.Add(new Block { Fade = medalsAlpha });
        plaque.Holding(onPlaque);
        var targets = parts.Level.Targets.GetTargets();
        bool isPaired = targets.Count == 4;
        return Layers(
            Layers(Column(10, GoalsHeading(), Parts.Grid(isPaired ? 2 : 1, 10, Each(targets, target => Row(target, isPaired))))
                .Pad(24, 52, 24, 34).On(Dressed("panel"))).Pad(0, 44, 0, 0),
            plaque);
    }

    /// <summary>Hard levels show their difficulty here instead.</summary>
    Component GoalsHeading()
    {
        if (Look == Look.Normal) return Heading(LocalizationTerms.Core.Level.Target);
        string words = Look == Look.Hard ? LocalizationTerms.General.Utils.Hard : LocalizationTerms.General.Popup.LevelStart.SuperHard;
        return DifficultyTag.Of(Look, Bright(words, 38, Look.Lip)).Size(220, 72);
    }

    Component Moves() => Column(-22,
            Heading(LocalizationTerms.Core.Level.Move).OneLine(),
            Text("").Shows(() => Math.Max(0, parts.Level.MoveCount), Digits).Sized(118).Coloured(Look == Look.Super ? violet : crimson, Theme.White).OneLine().Named("moves"))
        .Pad(24, 34 + SignRoom, 24, 16).Size(246, 214 + SignRoom).On(Dressed("move-box"));

    /// <summary>The boxes of hard levels bear a sign on their upper edge.</summary>
    float SignRoom => Look == Look.Normal ? 0 : 62;

    Component Row(LevelTarget target, bool isPaired)
    {
        var row = TargetRow.Make(parts.Level.Targets, target, Look, isPaired);
        rows.Add(row.Object.Find<TargetRow>()!);
        return row;
    }

    Component ToolColumn() => Column(26, Each(ToolKind.All, kind => lights[kind.Light] = ToolSlot.Make(parts, kind, Look)));

    Vector3 PlaceOf(ItemType type, MatchType colour)
    {
        var target = parts.Level.Targets.TargetOf(type, colour);
        var icon = rows.Find(row => !row.IsGone && row.Target == target);
        return icon != null ? parts.Camera.Object.Find<LevelCamera>()!.OnceNear(icon.IconPlace) : default;
    }

    Picture Dressed(string name) => Run.Get<SpriteContainer>().GetSpriteByDifficulty(name, parts.Level.CurrentLevelData.DifficultyUi);
}
