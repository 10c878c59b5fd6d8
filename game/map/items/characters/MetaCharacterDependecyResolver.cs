namespace Wemble.Map;

/// <summary>Adds the character on the same object to the scene's <see cref="CharacterController"/>.</summary>
public sealed class MetaCharacterDependecyResolver : Component
{
    protected override void Created() => ResolveCharacterDependency(Object);

    public static void ResolveCharacterDependency(SceneObject character)
    {
        var allCharacters = character.Run.Root.FindBelow<CharacterController>()!.AllCharacter;
        var controller = character.Find<CharacterMoveController>();
        if (controller != null && !allCharacters.Contains(controller)) allCharacters.Add(controller);
    }
}
