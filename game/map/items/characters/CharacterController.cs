using Wemble.Meta;

namespace Wemble.Map;

/// <summary>
/// Finds and moves the older characters of the map. Older characters aren't elements: they move and store their state themselves.
/// </summary>
public sealed class CharacterController : Component
{
    public List<CharacterMoveController> AllCharacter { get; } = [];

    /// <returns>Null if this character isn't on the map.</returns>
    public CharacterMoveController? FindCharacterWithType(CharactersEnum type) =>
        AllCharacter.Find(character => character.CharacterType == type);

    public void SaveAllCharacterState() => AllCharacter.ForEach(character => character.SaveCharacterState());

    /// <summary>Plays a move from a step of the story. Nothing happens if the character isn't on the map.</summary>
    public IEnumerator<Wait> ConfigCharacterMovement(CharacterMoveInfo move)
    {
        var character = FindCharacterWithType(move.Character);
        if (character == null) yield break;
        yield return Wait.Seconds(move.CharacterMoveDelay);
        if (move.HasStartPos)  // without a start position, the character doesn't walk
        {
            character.IsFollowedByCamera = move.CharacterCameraFollow;
            character.Position = move.CharacterStartPos;
            character.Rotation = move.CharacterStartRotaion;
            string animation = move.overrideWalkAnimation ? move.overrideAnimationName : CharacterMoveController.Walk;
            double? seconds = move.overrideWalkDuration ? move.walkDuration : null;
            yield return Wait.For(character.SetupMoveWithRotate(move.CharacterEndPos, move.CharacterEndRotaion, animation, seconds));
        }

        // Put the character at the end position. It isn't there yet if it didn't walk, or if the walkDuration ended before it arrived.
        character.FastFinishWalk(move.CharacterEndPos, move.CharacterEndRotaion);
    }
}
