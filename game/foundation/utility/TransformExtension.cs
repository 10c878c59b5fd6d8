namespace Wemble.Foundation;

public static class TransformExtension
{
    /// <summary>Everything below, each followed by what lies below it.</summary>
    public static List<SceneObject> GetAllChildren(this SceneObject parent, List<SceneObject>? into = null)
    {
        into ??= [];
        foreach (var child in parent.Children)
        {
            into.Add(child);
            child.GetAllChildren(into);
        }
        return into;
    }

    /// <param name="count">Negative: all from <paramref name="startIndex"/> on.</param>
    public static SceneObject RemoveChildren(this SceneObject parent, int startIndex, int count)
    {
        while (count-- != 0 && startIndex < parent.Children.Count) parent.Children[startIndex].Destroy();
        return parent;
    }
}
