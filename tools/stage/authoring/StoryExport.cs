using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Every line and bubble of the days as a table for writers and translators. Their sheets rely on the odd blanks.</summary>
static class StoryExport
{
    public static IEnumerable<string> Lines(IEnumerable<DayModel> days)
    {
        yield return " Character, Type , Expression , Dialogue ";
        foreach (var day in days)
        {
            yield return $" Day {day.DayNumber} , _ , _ ";
            foreach (var (place, task) in day.Tasks.Index())
            {
                yield return $" Task {(place == 0 ? "Day Starter Task" : place)} , _ , _ ";
                foreach (string line in task.TaskStep.SelectMany(Lines)) yield return line;
            }
        }
    }

    static IEnumerable<string> Lines(Step step)
    {
        if (step is { HasMapDialog: true, DialogHasLeftItem: true })
        {
            var (who, mood) = step.IsLeftExtraTalking ? (step.DialogLeftExtera, step.DialogLeftExteraAnimationName) : (step.LeftDialogueCharacter, step.LeftDialogueAnimationName);
            yield return $" {who} , Dialogue , {mood} , {Field(step.DialogLeftText)} ";
        }
        if (step is { HasMapDialog: true, DialogHasRightItem: true })
        {
            var (who, mood) = step.IsRightExtraTalking ? (step.DialogRightExtera, step.DialogRightExteraAnimationName) : (step.RightDialogueCharacter, step.RightDialogueAnimationName);
            yield return $" {who}, Dialogue , {mood} , {Field(step.DialogRightText)} ";
        }
        foreach (var bubble in step.CharacterInGameDialogInfo) yield return $" {CharacterOf(bubble.bubbleDialogConfig)} , Bubble , _ , {Field(bubble.text)} ";
    }

    /// <summary>A thing that speaks is nobody, unless a code bears its name.</summary>
    static CharactersEnum CharacterOf(string element) =>
        TaskEditorParameter.Current.CharacterAnimationLists.Find(person => element == person.Element || element == $"{person.Element}-guest")?.CharactersEnum
        ?? (Enum.TryParse(element, out CharactersEnum code) ? code : CharactersEnum.None);

    static string Field(string term) => term.Length == 0 ? "" : TranslationUtil.Get(term).Replace(',', '^').ReplaceLineEndings(" ");
}
