using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Writes all dialogues and speech bubbles of the story as a table (CSV) for writers and translators.</summary>
static class StoryExport
{
    /// <summary>
    /// The lines of the table. Don't change its odd form: the blanks, and the headings of days and tasks, which only have three columns.
    /// </summary>
    public static IEnumerable<string> Lines(IEnumerable<DayModel> days)
    {
        yield return " Character, Type , Expression , Dialogue ";
        foreach (var day in days)
        {
            yield return $" Day {day.DayNumber} , _ , _ ";
            foreach (var (index, task) in day.Tasks.Index())
            {
                string taskName = index == 0 ? "Day Starter Task" : $"{index}";
                yield return $" Task {taskName} , _ , _ ";
                foreach (string line in task.TaskStep.SelectMany(LinesOfStep)) yield return line;
            }
        }
    }

    static IEnumerable<string> LinesOfStep(Step step)
    {
        // On each side of the panel stand one or two characters. The second one is the "extra", and either of them can speak.
        if (step is { HasMapDialog: true, DialogHasLeftItem: true })
        {
            var (speaker, expression) = step.IsLeftExtraTalking
                ? (step.DialogLeftExtera, step.DialogLeftExteraAnimationName)
                : (step.LeftDialogueCharacter, step.LeftDialogueAnimationName);
            yield return $" {speaker} , Dialogue , {expression} , {Field(step.DialogLeftText)} ";
        }
        if (step is { HasMapDialog: true, DialogHasRightItem: true })
        {
            var (speaker, expression) = step.IsRightExtraTalking
                ? (step.DialogRightExtera, step.DialogRightExteraAnimationName)
                : (step.RightDialogueCharacter, step.RightDialogueAnimationName);

            // The form of the table is fixed: on the right side, there is no blank after the speaker.
            yield return $" {speaker}, Dialogue , {expression} , {Field(step.DialogRightText)} ";
        }
        foreach (var bubble in step.CharacterInGameDialogInfo)
            yield return $" {CharacterOf(bubble.bubbleDialogConfig)} , Bubble , _ , {Field(bubble.text)} ";
    }

    /// <summary>The character to whom this element of the map belongs.</summary>
    /// <returns>None if the element is a thing, not a character.</returns>
    static CharactersEnum CharacterOf(string element)
    {
        var characters = TaskEditorParameter.Current.CharacterAnimationLists;
        var character = characters.Find(one => element == one.Element || element == $"{one.Element}-guest");
        if (character != null) return character.CharactersEnum;
        return Enum.TryParse(element, out CharactersEnum code) ? code : CharactersEnum.None;
    }

    /// <summary>A translated text as a field of the table. Commas separate the fields, so those in the text become '^'.</summary>
    static string Field(string term) => term.Length == 0 ? "" : TranslationUtil.Get(term).Replace(',', '^').ReplaceLineEndings(" ");
}
