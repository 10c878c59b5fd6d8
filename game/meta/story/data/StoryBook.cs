namespace Wemble.Meta;

/// <summary>What the story has beside its days: the features' scenes and the strolls.</summary>
public sealed class StoryBook(Run run)
{
    /// <summary>A scene or a preview, which belongs to no day; null where there is none of that id.</summary>
    public TaskModel? Scene(int id) => run.Get<Assets>().Load<TaskModel>($"story/scenes/{id}");

    public IReadOnlyList<CharacterWonderingConfig> Strolls => run.Get<Assets>().Load<List<CharacterWonderingConfig>>("story/strolls") ?? [];
}

/// <summary>What somebody does between the scenes.</summary>
public sealed class CharacterWonderingConfig
{
    public CharactersEnum charactersEnum;

    /// <summary>Their element. They stroll only while it shows.</summary>
    public string Element = "";
    public List<TaskModel> taskModels = [];
}
