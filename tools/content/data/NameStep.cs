using System.Collections.Frozen;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.ContentBuilder;

/// <summary>
/// What data files and the game name must be there, and amounts are not below nothing. The members' names say what they hold. It comes after the
/// texts, the story and the pictures.
/// </summary>
sealed class NameStep : IBuildStep
{
    const string Scenes = "story/scenes/";

    static readonly FrozenSet<string> pictures = Words("""
        BaseCircle CardSprite ChestSprites Corner Frames Ground Header IconSprite ItemSprites Logos MainCircle MapIcon Photographs Picture ProfilePic Ribbon
        RibbonBackSprite RibbonSprite Still TasksSprites backgroundAddresses backgroundSprite bigPrizeSprite chestSprite freeCardSprite giftSpritePath iconPath
        picture premiumCardSprite specialCardSprite sprite
        """);
    static readonly FrozenSet<string> terms = Words("""
        CharName InfoText Line NameTerm PreviewDescription PreviewMapText PreviewNoticeText RibbonText SoonText TicketWords nm specialRewardText stepTitle
        """);
    static readonly FrozenSet<string> scenes = Words("""
        DecorationEventStartTaskPath DecorationEventTotalPreviewTaskPath SeasonPassStartTaskPath TaskItemPath placementTaskPath preview previewTaskModelPath
        previewTaskPath scene
        """);

    /// <summary>Places, and what stands for "all" or "none".</summary>
    static readonly FrozenSet<string> mayBeNegative = Words("x y depth groupValue advertiseMaximumRange purchaseMaximumRange");

    static FrozenSet<string> Words(string text) => text.Split([' ', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries).ToFrozenSet();

    public void Build(BuildContext context)
    {
        if (context.Mistakes.Count > 0) return;  // what they are about would be missed here once more
        HashSet<string> drawn = [.. PictureTable.Read(File.ReadAllBytes(Path.Combine(context.Built, PictureTable.File))).Select(picture => picture.Name.Split('#')[0])];
        var said = JsonNode.Parse(File.ReadAllText(Path.Combine(context.Built, "texts/en.json")))!.AsObject();
        HashSet<string> played = [.. context.WrittenTo(Scenes).Select(file => Path.ChangeExtension(file, null))];
        foreach (string file in context.Files("data", "*.json").Where(file => Path.GetFileName(file) is not ProductStep.FileName))
            foreach (var (member, value) in Values("", context.Data(file)))
                if (FaultOf(member, value) is { } fault) context.AddMistake(file, LineOf(member, value, context.Read(file)), fault);

        foreach (string name in Enum.GetNames<AudioLibrary>().Except(AudioTable.Read(File.ReadAllBytes(Path.Combine(context.Built, "audio/table"))).Sounds.Keys))
            context.AddMistake(context.Files("sounds", "*.txt")[0], 1, $"the game plays '{name}', and no file of this folder makes that sound");

        string? FaultOf(string member, JsonValue value)
        {
            if (value.GetValueKind() == JsonValueKind.Number) return value.ToJsonString()[0] == '-' && !mayBeNegative.Contains(member) ? $"\"{member}\" can't be {value}: write 0 or more" : null;
            string name = value.ToString();
            return value.GetValueKind() != JsonValueKind.String || name == "" ? null
                : pictures.Contains(member) && !drawn.Contains(name) ? $"there is no picture '{name}'{Spelling.Suggest(name, drawn)}"
                : terms.Contains(member) && !said.ContainsKey(name) ? $"there is no text '{name}'{Spelling.Suggest(name, said.Select(term => term.Key))}"
                : scenes.Contains(member) && !played.Contains(name) ? $"there is no scene '{name}'{Spelling.Suggest(name, played)}" : null;
        }
    }

    /// <summary>With the names of the members that they stand in, or whose lists they stand in.</summary>
    static IEnumerable<(string Member, JsonValue Value)> Values(string member, JsonNode? node) => node switch
    {
        JsonObject members => members.SelectMany(inner => Values(inner.Key, inner.Value)),
        JsonArray list => list.SelectMany(item => Values(member, item)),
        JsonValue value => [(member, value)],
        _ => [],
    };

    static int LineOf(string member, JsonValue value, string text)
    {
        string written = Regex.Escape(value.ToJsonString());
        var place = Regex.Match(text, $"\"{member}\"\\s*:\\s*{written}") is { Success: true } own ? own : Regex.Match(text, written);
        return text.AsSpan(0, place.Index).Count('\n') + 1;
    }
}
