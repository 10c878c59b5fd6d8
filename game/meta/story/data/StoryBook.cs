namespace Wemble.Meta;

/// <summary>Loads the parts of the story that belong to no day: the scenes of features, and the strolls of the characters.</summary>
public sealed class StoryBook(Run run)
{
    /// <returns>The scene or preview with this ID, or null if there is none.</returns>
    public TaskModel? Scene(int id) => run.Get<Assets>().Load<TaskModel>($"story/scenes/{id}");

    public IReadOnlyList<CharacterWonderingConfig> Strolls => run.Get<Assets>().Load<List<CharacterWonderingConfig>>("story/strolls") ?? [];
}

/// <summary>The strolls of one character: what it does on the map while no scene plays.</summary>
public sealed class CharacterWonderingConfig
{
    public CharactersEnum charactersEnum;

    /// <summary>The character's element on the map. The character only strolls while this element is visible.</summary>
    public string Element = "";
    public List<TaskModel> taskModels = [];
}
