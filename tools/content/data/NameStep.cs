using System.Collections.Frozen;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.ContentBuilder;

/// <summary>
/// Checks that every picture, text, scene and sound exists that a data file or the game names. Amounts in data files must not be negative.
/// The name of a JSON member tells what its value stands for. This step runs when texts, story, pictures and sounds are built.
/// </summary>
sealed class NameStep : IBuildStep
{
    const string Scenes = "story/scenes/";

    /// <summary>The members whose values are names of pictures.</summary>
    static readonly FrozenSet<string> pictureMembers = Words("""
        BaseCircle CardSprite ChestSprites Corner Frames Ground Header IconSprite ItemSprites Logos MainCircle MapIcon Picture
        ProfilePic Ribbon RibbonBackSprite RibbonSprite Still TasksSprites backgroundAddresses backgroundSprite bigPrizeSprite chestSprite
        freeCardSprite giftSpritePath iconPath picture premiumCardSprite specialCardSprite sprite
        """);

    /// <summary>The members whose values are keys of texts.</summary>
    static readonly FrozenSet<string> textMembers = Words("""
        CharName InfoText Line NameTerm PreviewDescription PreviewMapText PreviewNoticeText RibbonText SoonText TicketWords nm
        specialRewardText stepTitle
        """);

    /// <summary>The members whose values are paths of scenes.</summary>
    static readonly FrozenSet<string> sceneMembers = Words("""
        DecorationEventStartTaskPath DecorationEventTotalPreviewTaskPath SeasonPassStartTaskPath TaskItemPath placementTaskPath preview
        previewTaskModelPath previewTaskPath scene
        """);

    /// <summary>Positions can be negative, and some members use -1 for "all" or "none".</summary>
    static readonly FrozenSet<string> membersThatCanBeNegative = Words("x y depth groupValue advertiseMaximumRange purchaseMaximumRange");

    static FrozenSet<string> Words(string text) => text.Split([' ', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries).ToFrozenSet();

    public void Build(BuildContext context)
    {
        // After a mistake, things may be missing that this step would report a second time.
        if (context.Mistakes.Count > 0) return;
        byte[] pictureTable = File.ReadAllBytes(Path.Combine(context.Built, PictureTable.File));
        // Some drawings are stored in parts, such as "splash#front". Data files name the whole drawing.
        HashSet<string> pictures = [.. PictureTable.Read(pictureTable).Select(picture => picture.Name.Split('#')[0])];
        var texts = JsonNode.Parse(File.ReadAllText(Path.Combine(context.Built, "texts/en.json")))!.AsObject();
        HashSet<string> scenes = [.. context.WrittenTo(Scenes).Select(file => Path.ChangeExtension(file, null))];
        foreach (string file in context.Files("data", "*.json").Where(file => Path.GetFileName(file) is not ProductStep.TemplateFileName))
        {
            foreach (var (member, value) in ValuesIn("", context.ReadJson(file)))
            {
                string? fault = FindFault(member, value);
                if (fault != null) context.AddMistake(file, FindLine(member, value, context.Read(file)), fault);
            }
        }
        CheckSounds(context);

        string? FindFault(string member, JsonValue value)
        {
            if (value.GetValueKind() == JsonValueKind.Number)
            {
                bool isNegative = value.ToJsonString()[0] == '-';
                return isNegative && !membersThatCanBeNegative.Contains(member) ? $"\"{member}\" can't be {value}: write 0 or more" : null;
            }
            string name = value.ToString();
            if (value.GetValueKind() != JsonValueKind.String || name == "") return null;
            if (pictureMembers.Contains(member) && !pictures.Contains(name))
                return $"there is no picture '{name}'{Spelling.Suggest(name, pictures)}";
            if (textMembers.Contains(member) && !texts.ContainsKey(name))
                return $"there is no text '{name}'{Spelling.Suggest(name, texts.Select(text => text.Key))}";
            if (sceneMembers.Contains(member) && !scenes.Contains(name))
                return $"there is no scene '{name}'{Spelling.Suggest(name, scenes)}";
            return null;
        }
    }

    /// <summary>Checks that there is a sound for each name in the game's <see cref="AudioLibrary"/>.</summary>
    static void CheckSounds(BuildContext context)
    {
        var builtSounds = AudioTable.Read(File.ReadAllBytes(Path.Combine(context.Built, "audio/table"))).Sounds.Keys;
        foreach (string name in Enum.GetNames<AudioLibrary>().Except(builtSounds))
        {
            string firstFile = context.Files("sounds", "*.txt")[0];
            context.AddMistake(firstFile, 1, $"the game plays '{name}', and no file of this folder makes that sound");
        }
    }

    /// <summary>
    /// All single values in a JSON node, with the names of their members. A value in a list gets the name of the list's member.
    /// </summary>
    static IEnumerable<(string Member, JsonValue Value)> ValuesIn(string member, JsonNode? node) => node switch
    {
        JsonObject members => members.SelectMany(inner => ValuesIn(inner.Key, inner.Value)),
        JsonArray list => list.SelectMany(item => ValuesIn(member, item)),
        JsonValue value => [(member, value)],
        _ => [],
    };

    /// <summary>
    /// Finds the line of the file in which a member has this value. For a value in a list, it is the first line with this value.
    /// </summary>
    static int FindLine(string member, JsonValue value, string text)
    {
        string escapedValue = Regex.Escape(value.ToJsonString());
        var match = Regex.Match(text, $"\"{member}\"\\s*:\\s*{escapedValue}");
        if (!match.Success) match = Regex.Match(text, escapedValue);
        return text.AsSpan(0, match.Index).Count('\n') + 1;
    }
}
