using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Meta;

/// <summary>Parts that both the rows of the task list and the cards on the map use.</summary>
static class TaskParts
{
    const float PictureShare = .8f;

    public static Picture Paper(bool isDone = false) => Run.Current.Get<Pictures>().Of(isDone ? "task-row-done" : "task-row");

    public static Component Framed(string picture, float size = 132) =>
        Layers(Icon("task-icon-frame", size), Icon(picture, size * PictureShare)).Size(size, size);

    public static Label Title(string text, float size) => Text(text).Sized(size).OneLine().To(Side.Start);

    public static string TitleOf(TaskModel task) => TranslationUtil.Get(task.TaskTitle);
}
