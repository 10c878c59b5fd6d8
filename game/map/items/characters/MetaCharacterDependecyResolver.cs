namespace Wemble.Map;

/// <summary>Makes the character on its object known to the scene's registry. It serves too as what a localized object is told to.</summary>
public sealed class MetaCharacterDependecyResolver : Component
{
    protected override void Created() => ResolveCharacterDependency(Object);

    public static void ResolveCharacterDependency(SceneObject character)
    {
        var all = character.Run.Root.FindBelow<CharacterController>()!.AllCharacter;
        if (character.Find<CharacterMoveController>() is { } found && !all.Contains(found)) all.Add(found);
    }
}
