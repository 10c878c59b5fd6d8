using Wemble.Meta;

namespace Wemble.Map;

/// <summary>The older characters of the scene, by who they are. Asked for one that isn't there, it does nothing.</summary>
public sealed class CharacterController : Component
{
    public List<CharacterMoveController> AllCharacter { get; } = [];

    public CharacterMoveController? FindCharacterWithType(CharactersEnum type) => AllCharacter.Find(character => character.CharacterType == type);

    public void SaveAllCharacterState() => AllCharacter.ForEach(character => character.SaveCharacterState());

    /// <summary>Plays a move as a step of the story writes it.</summary>
    public IEnumerator<Wait> ConfigCharacterMovement(CharacterMoveInfo move)
    {
        if (FindCharacterWithType(move.Character) is not { } character) yield break;
        yield return Wait.Seconds(move.CharacterMoveDelay);
        if (move.HasStartPos)
        {
            (character.CanCameraFollowUser, character.Position, character.Rotation) = (move.CharacterCameraFollow, move.CharacterStartPos, move.CharacterStartRotaion);
            yield return Wait.For(character.SetupMoveWithRotate(move.CharacterEndPos, move.CharacterEndRotaion,
                move.overrideWalkAnimation ? move.overrideAnimationName : CharacterMoveController.Walk, move.overrideWalkDuration ? move.walkDuration : null));
        }
        character.FastFinishWalk(move.CharacterEndPos, move.CharacterEndRotaion);
    }
}
