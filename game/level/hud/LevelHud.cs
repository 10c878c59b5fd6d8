using System.Numerics;
using SkiaSharp;
using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// The panels around the board. The level's name and targets are on the left, moves and tools on the right, in both languages.
/// </summary>
public sealed class LevelHud(LevelParts parts, LevelSettings settings) : View
{
    // The panels are closer to the edge than in other screens, because the widest boards need the space.
    const float TargetsFromEdge = 15, MovesFromEdge = 20;
    const float Top = 44, TopWithSign = 8, ToolsFromEdge = 54;

    // After how many seconds the plaque above the targets hides the medals of a pass, and after how many it shows the level's name.
    const double MedalsSeconds = 10, NameAfterSeconds = 11;
    static readonly SKColor crimson = new(0xFFD9214E), violet = new(0xFF7A36D2);

    readonly List<TargetRow> targetRows = [];
    readonly Dictionary<CoreHighlightItems, Component> panels = [];
    CharacterView character = null!;
    Component tools = null!, settingsButton = null!;
    Label levelName = null!;
    Block medals = null!;
    float levelNameAlpha = 1, medalsAlpha = 1;  // remembered for when the view is built again

    /// <summary>The panel or tool that a lesson wants to highlight. Null if it isn't on the screen.</summary>
    public Component? PanelFor(CoreHighlightItems item) => panels.GetValueOrDefault(item).OrNullIfGone();

    /// <summary>Hides Toranj in her corner while a lesson shows her in front of everything.</summary>
    public bool IsCharacterVisible { set => character.Object.Active = value; }

    Look Look => Look.Of(parts.Level.CurrentLevelData.DifficultyUi);

    protected override Component Build()
    {
        targetRows.Clear();
        return Layers(
            panels[CoreHighlightItems.TargetPanel] = TargetPanel().FromLeft(0, 0, TargetsFromEdge, Top),
            panels[CoreHighlightItems.MovePanel] = MovePanel().FromLeft(1, 0, -MovesFromEdge, Look == Look.Normal ? Top : TopWithSign),
            tools = ToolColumn().FromLeft(1, 0, -ToolsFromEdge, 304),
            CurrencyCounter.Make()?.FromLeft(1, 0, -MovesFromEdge - 24, 852),
            Part("tool title", new ToolTitle(parts)).At(.5f, 0, 0, 22),
            settingsButton = PlaceInCorner(IconButton("icon-settings", settings.Toggle, size: 100).Named("settings"))).Fill();
    }

    /// <summary>Places a button in the lower right corner, below the tools.</summary>
    public static Component PlaceInCorner(Component button) => button.FromLeft(1, 1, -ToolsFromEdge - 29, -40);

    protected override void Created()
    {
        character = CharacterView.Open(parts);
        parts.Level.Targets.IconPosition = PositionOfIcon;
        parts.Level.Targets.TargetUpdated += OnTargetUpdated;
        parts.Level.Won += HideToolsAndSettings;
    }

    /// <summary>After a win, the button that skips the bonus time takes the place of the settings button.</summary>
    void HideToolsAndSettings()
    {
        foreach (var part in new[] { tools, settingsButton }) part.Object.ScaleTo(0, .25).With(Ease.InBack);
    }

    protected override void Started()
    {
        // Only features that show medals answer, so any answer means that there are medals.
        bool hasMedals = parts.AttemptSockets.NameWaitsForMedals.GetAll().Any();
        if (hasMedals) Begin(ShowNameAfterMedals());
    }

    /// <summary>Shows the medals of the passes on the plaque. Some seconds after they are explained, the level's name follows.</summary>
    IEnumerator<Wait> ShowNameAfterMedals()
    {
        SetNameAlpha(0);
        yield return Wait.Until(() => !parts.AttemptSockets.NameWaitsForMedals.GetAll().Contains(true));
        Object.Animate(1, 0, .5, SetMedalsAlpha).After(MedalsSeconds);
        yield return Wait.Seconds(NameAfterSeconds);
        Object.Animate(0, 1, .5, SetNameAlpha);
    }

    void SetNameAlpha(double alpha)
    {
        levelNameAlpha = (float)alpha;
        levelName.Alpha = levelNameAlpha;
    }

    void SetMedalsAlpha(double alpha)
    {
        medalsAlpha = (float)alpha;
        medals.Alpha = medalsAlpha;
    }

    /// <summary>The level sets its targets after this view was built, so it is built again then.</summary>
    void OnTargetUpdated(ItemType type, MatchType colour)
    {
        bool areAllSetAnew = type == ItemType.None;
        if (areAllSetAnew) Rebuild();
    }

    Component TargetPanel()
    {
        string name = parts.Level.IsTournamentMode() ? LevelName.OfTournamentLevel : LevelName.Of(parts.Level.CurrentLevelData.LevelNumber);
        var plaque = Plaque(Look, name, height: 92).Wide(262).At(.5f, 0);
        levelName = plaque.Object.FindBelow<Label>()!;
        levelName.Alpha = levelNameAlpha;
        Component[] medalsOfPasses = [.. parts.AttemptSockets.PlaqueMedals.GetAll()];
        var medalRow = Parts.Row(10, medalsOfPasses).At(.5f, .5f, 0, -3);
        bool hasOrnaments = Look != Look.Normal;  // at both ends of the plaque
        if (hasOrnaments && medalsOfPasses.Length > 1) medalRow.Object.Scale = new(.8f, .8f, 1);
        medals = medalRow.Object.Add(new Block { Alpha = medalsAlpha });
        plaque.Holding(medalRow);

        // Four targets stand in two columns, fewer in one.
        var targets = parts.Level.Targets.GetTargets();
        bool hasTwoColumns = targets.Count == 4;
        var heading = TargetHeading();
        var rows = Parts.Grid(hasTwoColumns ? 2 : 1, 10, Each(targets, target => MakeRow(target, hasTwoColumns)));
        return Layers(
            Layers(Column(10, heading, rows)
                .Pad(24, 52, 24, 34).On(PictureForDifficulty("panel"))).Pad(0, 44, 0, 0),
            plaque);
    }

    /// <summary>Above the targets stands "Target", or "Hard" if the level is hard.</summary>
    Component TargetHeading()
    {
        if (Look == Look.Normal) return Heading(LocalizationTerms.Core.Level.Target);
        string words = Look == Look.Hard ? LocalizationTerms.General.Utils.Hard : LocalizationTerms.General.Popup.LevelStart.SuperHard;
        return DifficultyTag.Of(Look, WhiteText(words, 38, Look.Outline)).Size(220, 72);
    }

    Component MovePanel() => Column(-22,
            Heading(LocalizationTerms.Core.Level.Move).OneLine(),
            Text("").Shows(() => Math.Max(0, parts.Level.MoveCount), Digits).Sized(118)
                .Coloured(Look == Look.Super ? violet : crimson, Theme.White).WithThinOutline().OneLine().Named("moves"))
        .Pad(24, 34 + SpaceForSign, 24, 16).Size(246, 214 + SpaceForSign).On(PictureForDifficulty("move-box"));

    /// <summary>In hard levels, the picture of the panel has a sign on its upper edge.</summary>
    float SpaceForSign => Look == Look.Normal ? 0 : 62;

    Component MakeRow(LevelTarget target, bool hasTwoColumns)
    {
        var row = TargetRow.Make(parts.Level.Targets, target, Look, hasTwoColumns);
        targetRows.Add(row.Object.Find<TargetRow>()!);
        return row;
    }

    Component ToolColumn() => Column(26, Each(ToolKind.All, kind => panels[kind.HighlightItem] = ToolSlot.Make(parts, kind, Look)));

    /// <summary>Where collected items fly to: the target's icon, as it stands when the camera isn't zoomed out.</summary>
    Vector3 PositionOfIcon(ItemType type, MatchType colour)
    {
        var target = parts.Level.Targets.TargetOf(type, colour);
        var row = targetRows.Find(row => !row.IsGone && row.Target == target);
        if (row == null) return default;
        return parts.Camera.Object.Find<LevelCamera>()!.PositionInUsualView(row.IconPosition);
    }

    /// <summary>The version of this picture for the level's difficulty.</summary>
    Picture PictureForDifficulty(string name) =>
        Run.Get<SpriteContainer>().GetSpriteByDifficulty(name, parts.Level.CurrentLevelData.DifficultyUi);
}
