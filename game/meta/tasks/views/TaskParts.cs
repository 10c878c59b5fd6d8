using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Meta;

/// <summary>What the rows of the list and the cards on the map have in common.</summary>
static class TaskParts
{
    const float PictureShare = .8f;

    public static Picture Paper(bool isDone = false) => Run.Current.Get<Pictures>().Of(isDone ? "task-row-done" : "task-row");

    public static Component Framed(string picture, float size = 132) =>
        Layers(Icon("task-icon-frame", size), Icon(picture, size * PictureShare)).Size(size, size);

    public static Label Title(string words, float size) => Text(words).Sized(size).OneLine().To(Side.Start);

    public static string TitleOf(TaskModel task) => TranslationUtil.Get(task.TaskTitle);
}
