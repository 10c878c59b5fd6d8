using System.Numerics;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Map;

/// <summary>The configuration of an older character that walks about on the map.</summary>
/// <param name="Look">The key of the character's look in <see cref="MapScenery"/>.</param>
/// <param name="SpeedScale">How fast the walking animation plays. It must fit the speed, or the feet would slide.</param>
/// <param name="Stops">The tiles where the character stops. It walks from the first to the last and back. Nothing may stand between two
/// stops.</param>
/// <param name="Line">The term of the text that the character says when it is tapped.</param>
public sealed record StrollerConfig(
    CharactersEnum Character, string Look, float WalkSpeed, float SpeedScale, List<Vector2> Stops, string Line,
    int Map = MapSwitchLoader.Lakeside);

/// <summary>
/// Lets an older character walk from stop to stop. Its state is saved at each stop. It is hidden during scenes of the story, because the
/// same person may appear in them.
/// </summary>
/// <param name="piece">The character's object on the map.</param>
sealed class Stroller(StrollerConfig config, ItemPiece piece, CharacterMoveController character, CharacterController allCharacters)
    : Component
{
    const double FadeSeconds = .25;

    bool isHidden;

    public static void Make(SceneObject parent, StrollerConfig config, CharacterController allCharacters)
    {
        var piece = new ItemPiece(parent, config.Look, moves: true);
        var puppet = piece.Thing.Puppet!;
        var characterObject = piece.Object;
        var mirroredObject = piece.Thing.Item;  // is mirrored when the character turns round
        var character = characterObject.Add(new CharacterMoveController(config.Character, mirroredObject, puppet)
        {
            WalkSpeed = config.WalkSpeed, BubblePlace = piece.Thing.AddOverhead("mouth"),
        });
        float animationSpeed = config.SpeedScale;
        characterObject.Add(new WalkingPuppet(puppet, animationSpeed, greetingArea: null));
        characterObject.Add<MetaCharacterDependecyResolver>();  // adds the character to the scene's CharacterController
        character.BlendAnimation(CharacterMoveController.Idle);
        character.LoadCharacterState();
        piece.Thing.AddTapArea().Tapped += () => character.ShowDialog(TranslationUtil.Get(config.Line));
        characterObject.Add(new Stroller(config, piece, character, allCharacters));
    }

    protected override void Enabled() => Begin(Stroll());

    protected override void Frame()
    {
        bool isScenePlaying = MetaContainer.MetaStateModel.IsMetaRunningTask;
        if (isScenePlaying == isHidden) return;
        isHidden = isScenePlaying;
        character.HideDialog();
        piece.Object.FindBelow<TapArea>()!.On = !isHidden;
        piece.FadeTo(isHidden ? 0 : 1, FadeSeconds);
    }

    IEnumerator<Wait> Stroll()
    {
        var stops = config.Stops.ConvertAll(tile => MapSpace.ToWorld(tile.X, tile.Y));
        var nearestStop = stops.MinBy(stop => Vector3.Distance(stop, character.Position));
        int index = stops.IndexOf(nearestStop);
        int direction = 1;
        while (true)
        {
            yield return Wait.For(allCharacters.ConfigCharacterMovement(MoveInfoTo(stops[index])));
            string animation = Run.VisualRandom.Next(2) == 0 ? "work" : "happy";
            yield return Wait.For(character.PlayAnimation(animation, seconds: 3));
            character.SaveCharacterState();
            yield return Wait.Seconds(3 + Run.VisualRandom.NextDouble() * 5);

            // Turn back at the first and at the last stop. Every stroller has at least two stops.
            int nextIndex = index + direction;
            bool mustTurnBack = nextIndex < 0 || nextIndex == stops.Count;
            if (mustTurnBack) direction = -direction;
            index += direction;
        }
    }

    CharacterMoveInfo MoveInfoTo(Vector3 stop) => new()
    {
        Character = config.Character, HasStartPos = true, CharacterStartPos = character.Position, CharacterEndPos = stop,
        CharacterStartRotaion = character.Rotation,
        CharacterEndRotaion = stop == character.Position ? character.Rotation : Facing.Toward(character.Position, stop),
    };
}
