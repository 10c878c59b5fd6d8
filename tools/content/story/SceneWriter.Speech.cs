using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

// Writes everything that the player reads: lines in the dialogue panel, speech bubbles, lessons, and questions for a name.
sealed partial class SceneWriter
{
    // The longest texts, in letters. A line fills three rows of the panel, a bubble has two rows.
    const int MaxLineLength = 105, MaxBubbleLength = 52, MaxNameLength = 12;

    const string Heroine = "toranj";

    /// <summary>The game replaces these with the names that the player has chosen.</summary>
    static readonly string[] namePlaceholders = ["$Cat", "$User"];

    readonly PanelSide left = new("Left"), right = new("Right");

    static float ReadingSeconds(Term term)
    {
        int letters = Math.Max(term.Persian.Length, term.English.Length);
        return Math.Max(2, MathF.Round(.9f + letters * .055f, 1));
    }

    /// <summary>Reads the text of a line, and checks that it isn't too long.</summary>
    /// <param name="firstWord">The index of the first word that belongs to the text.</param>
    /// <returns>Null if the line has no text. That is reported as a mistake.</returns>
    (string Key, Term Term)? ReadText(Line line, int firstWord, int maxLength)
    {
        var text = script.Terms.Read(line, firstWord, task.Id, script);
        if (text == null) return null;
        var term = text.Value.Term;
        string[] placeholders = [.. namePlaceholders.Where(term.English.Contains)];
        int length = Math.Max(term.Persian.Length, term.English.Length);
        int lengthWithNames = length + placeholders.Sum(placeholder => MaxNameLength - placeholder.Length);
        if (lengthWithNames > maxLength) AddMistake(line, $"more than {maxLength} letters don't fit: make two lines of it");

        // With these cues, the builder checks that the player has already been asked for the names.
        step.Cues.AddRange(placeholders.Select(placeholder => new Cue(line, CueKind.SayName, null) { Name = placeholder }));
        return text;
    }

    /// <returns>Null if the line doesn't have this option.</returns>
    Person? PersonOption(Line line, string option)
    {
        string? name = line.Option(option);
        if (name == null || !line.CheckName(context, "person", name, script.Cast.Keys)) return null;
        return script.Cast[name];
    }

    /// <returns>The animation for this mood. Empty without a person or a mood.</returns>
    string FindMood(Line line, Person? person, string? mood)
    {
        if (person == null || mood == null) return "";
        return FindAnimation(line, person.Puppet, mood, "mood")?.Name ?? "";
    }

    /// <summary>
    /// Whether a spoken line names a mood between the speaker and the text. The text is the option <c>term=</c>, or it stands in quotation
    /// marks, in Persian and in English. Then it counts as two words.
    /// </summary>
    public static bool HasMood(Line speech) => speech.Words.Count == (speech.Options.ContainsKey("term") ? 2 : 4);

    /// <returns>The side of the panel on which the speaker stands, "left" or "right".</returns>
    public static string SideOf(Line speech) => speech.Option("side") ?? (speech.Word(0) == Heroine ? "left" : "right");

    /// <summary>
    /// Lets a person speak on one side of the dialogue panel, for a line like <c>toranj happy "TEXT" to=agha-joon</c>. Somebody listens on
    /// the other side. Two people can also speak in the same step, one on each side. Then the second speaker replaces the listener. With
    /// <c>with=</c> and <c>beside=</c>, another person stands beside the speaker or the listener.
    /// </summary>
    void Say(Line line, float delay)
    {
        var speaker = script.Cast[line.Word(0)];
        bool hasMood = HasMood(line);
        string sideName = SideOf(line);
        string otherSideName = sideName == "left" ? "right" : "left";
        line.CheckName(context, "side", sideName, ["left", "right"]);  // reports any other name
        var (speakersSide, otherSide) = sideName == "left" ? (left, right) : (right, left);

        var besideSpeaker = PersonOption(line, "with");
        var listener = PersonOption(line, "to");
        var besideListener = PersonOption(line, "beside");
        string? listenerMood = line.Option("hears");
        bool endsPicture = line.Option("then") == "off";  // "then=off" takes away the close-up picture that the scene shows
        if (ReadText(line, firstWord: hasMood ? 2 : 1, MaxLineLength) is not { } text) return;

        // In each step, one person can speak on each side. TryAddPart reports a second one on the same side as a mistake.
        string speechOnThisSide = $"line on the {sideName}", speechOnOtherSide = $"line on the {otherSideName}";
        if (!TryAddPart(line, speechOnThisSide)) return;
        var mood = FindMood(line, speaker, hasMood ? line.Word(1) : null);
        speakersSide.Speak(speaker, besideSpeaker, mood, text.Key);

        bool isSecondSpeaker = step.HasPart(speechOnOtherSide);
        if (!isSecondSpeaker)
        {
            listener ??= FindListener(otherSide, speaker, besideSpeaker);
            otherSide.Listen(listener, besideListener, FindMood(line, listener, listenerMood));
        }

        if (endsPicture) EndCloseUpAfterDialogue(line);
        int dialogId = task.Id * 100 + steps.Count;  // only for the game's statistics
        step.Set(("HasMapDialog", true), ("DialogId", dialogId), ("DialogTextDelay", delay));
        step.ExtendTo(delay + ReadingSeconds(text.Term));
    }

    /// <summary>
    /// Returns who listens if the line doesn't say it: whoever spoke or listened last on the other side, unless they are on the speaker's
    /// side now.
    /// </summary>
    static Person? FindListener(PanelSide otherSide, Person speaker, Person? companion)
    {
        var lastPerson = otherSide.ActivePerson;
        bool isOnSpeakersSide = lastPerson == speaker || lastPerson == companion;
        return isOnSpeakersSide ? null : lastPerson;
    }

    /// <summary>Writes both sides of the dialogue panel into the step, if somebody speaks in it.</summary>
    void WriteDialoguePanel()
    {
        bool hasDialogue = step.Fields.ContainsKey("HasMapDialog");
        if (!hasDialogue) return;
        left.WriteTo(step);
        right.WriteTo(step);
        if (step.HasPart(ClosesPanel)) AddMistake(step.Line, "a change of a thing closes the panel: give it a step of its own");
    }

    /// <summary>Shows a speech bubble over a person or thing.</summary>
    void Bubble(Line line, float delay)
    {
        float time = SecondsOption(line, "time", 0);
        var speaker = FindElement(line, line.Word(1));
        if (speaker == null) return;
        if (ReadText(line, firstWord: 2, MaxBubbleLength) is not { } text) return;
        speaker.Speaks = true;
        float seconds = time > 0 ? time : ReadingSeconds(text.Term);
        step.AddToList("CharacterInGameDialogInfo", new JsonObject
        {
            ["bubbleDialogConfig"] = speaker.Name, ["text"] = text.Key, ["duration"] = seconds, ["delay"] = delay,
        });
        step.Cues.Add(new(line, CueKind.Bubble, speaker, delay));
        step.ExtendTo(delay + seconds);
    }

    /// <summary>Writes a lesson: the player is told to tap a thing, and the scene waits until they do.</summary>
    void Point(Line line)
    {
        bool hasArrow = TakeFlag(line, "arrow");
        string? key = line.Option("key");  // the game saves this key when the player has tapped the thing
        if (key == null) AddMistake(line, "say under which key it is stored that the player has done it: key=NAME");
        var thing = FindElement(line, line.Word(1));
        if (thing == null) return;
        if (ReadText(line, firstWord: 2, MaxLineLength) is not { } text) return;
        if (darkThatStays != null || shownPicture != null)
            AddMistake(line, "nobody can tap it in the dark or under a picture: end that first");
        if (thing.Map != mapNumber) AddMistake(line, $"'{thing.Name}' belongs to the other map");
        thing.IsPointedAt = true;
        var lesson = new JsonObject
        {
            ["customPrefKey"] = key, ["mapElementConfig"] = thing.Name, ["tutorialText"] = text.Key, ["hasArrow"] = hasArrow,
        };
        step.Set(("hasTutorialForMapElement", true), ("mapElementTutorialInfo", lesson));
        // This cue is only for the builder's checks: the thing must be in view.
        step.Cues.Add(new(line, CueKind.Act, thing));
        step.ExtendTo(ReadingSeconds(text.Term));
    }

    /// <summary>Asks the player for their own name or for the cat's.</summary>
    void AskName(Line line)
    {
        if (!line.CheckName(context, "name to ask for", line.Word(1), ["cat", "player"])) return;
        bool isCat = line.Word(1) == "cat";
        step.Set((isCat ? "hasForcedCatNameInput" : "hasForcedUserNameInput", true));
        step.Cues.Add(new(line, CueKind.AskName, null) { Name = isCat ? "$Cat" : "$User" });
    }
}
