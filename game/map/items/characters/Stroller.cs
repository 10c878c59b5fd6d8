using System.Numerics;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Map;

/// <param name="Look">The key of its puppet's template.</param>
/// <param name="SpeedScale">How fast its walk is played: the feet must not slide.</param>
/// <param name="Stops">Tiles, to and fro; nothing stands between one and the next.</param>
/// <param name="Line">The term of what it says when it is tapped.</param>
public sealed record StrollerConfig(CharactersEnum Character, string Look, float WalkSpeed, float SpeedScale, List<Vector2> Stops, string Line, int Map = 2);

/// <summary>Leads an older character from stop to stop and stores it at each. It keeps out of the story's scenes, where its person may play.</summary>
sealed class Stroller(StrollerConfig config, CharacterMoveController character, CharacterController all) : Component
{
    const double FadeSeconds = .25;

    ItemPiece figure = null!;
    bool isAway;

    public static void Make(SceneObject parent, StrollerConfig config, CharacterController all)
    {
        var figure = new ItemPiece(parent, config.Look, moves: true);
        var (o, thing) = (figure.Object, figure.Thing);
        var character = o.Add(new CharacterMoveController(config.Character, thing.Item, thing.Puppet!)
        {
            WalkSpeed = config.WalkSpeed, SpeedScale = config.SpeedScale, OverHead = thing.AddOverhead("mouth"),
        });
        o.Add<MetaCharacterDependecyResolver>();
        character.BlendAnimation(CharacterMoveController.Idle);
        character.LoadCharacterState();
        thing.AddTapArea().Tapped += () => character.ShowDialog(TranslationUtil.Get(config.Line));
        o.Add(new Stroller(config, character, all) { figure = figure });
    }

    protected override void Enabled() => Begin(Stroll());

    protected override void Frame()
    {
        if (MetaContainer.MetaStateModel.IsMetaRunningTask == isAway) return;
        isAway = !isAway;
        character.HideDialog();
        figure.Object.FindBelow<TapArea>()!.On = !isAway;
        figure.FadeTo(isAway ? 0 : 1, FadeSeconds);
    }

    IEnumerator<Wait> Stroll()
    {
        var stops = config.Stops.ConvertAll(tile => MapSpace.ToWorld(tile.X, tile.Y));
        int at = stops.IndexOf(stops.MinBy(stop => Vector3.Distance(stop, character.Position)));
        for (int way = 1; ; at += way)
        {
            yield return Wait.For(all.ConfigCharacterMovement(MoveTo(stops[at])));
            yield return Wait.For(character.PlayAnimation(Run.VisualRandom.Next(2) == 0 ? "work" : "happy", seconds: 3));
            character.SaveCharacterState();
            yield return Wait.Seconds(3 + Run.VisualRandom.NextDouble() * 5);
            if (at + way < 0 || at + way == stops.Count) way = -way;
        }
    }

    CharacterMoveInfo MoveTo(Vector3 stop) => new()
    {
        Character = config.Character, HasStartPos = true, CharacterStartPos = character.Position, CharacterEndPos = stop,
        CharacterStartRotaion = character.Rotation,
        CharacterEndRotaion = stop == character.Position ? character.Rotation : Facing.Toward(character.Position, stop),
    };
}
