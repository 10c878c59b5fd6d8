using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>What the story has beside its days: the features' scenes, the strolls, and who is who.</summary>
public sealed class StoryBook(Run run)
{
    /// <summary>A scene or a preview, which belongs to no day; null where there is none of that id.</summary>
    public TaskModel? Scene(int id) => run.Get<Assets>().Load<TaskModel>($"story/scenes/{id}");

    public IReadOnlyList<CharacterWonderingConfig> Strolls => run.Get<Assets>().Load<List<CharacterWonderingConfig>>("story/strolls") ?? [];

    public IReadOnlyList<CastMember> Cast => run.Get<Assets>().Load<List<CastMember>>("story/cast") ?? [];

    public CastMember? Who(CharactersEnum code) => Cast.FirstOrDefault(member => member.Code == code);
}

/// <summary>What somebody does between the scenes.</summary>
public sealed class CharacterWonderingConfig
{
    public CharactersEnum charactersEnum;

    /// <summary>His element. He strolls only while it shows.</summary>
    public string Element = "";
    public List<TaskModel> taskModels = [];
}

/// <param name="Element">His element in the town.</param>
/// <param name="NameTerm">The term on his name plate. The cat's reads <c>$Cat</c>.</param>
/// <param name="Puppet">His figure in the dialogue panel.</param>
/// <param name="Skin">Null for the puppet as it is drawn.</param>
public sealed record CastMember(CharactersEnum Code, string Element, string NameTerm, string Puppet, string? Skin);
