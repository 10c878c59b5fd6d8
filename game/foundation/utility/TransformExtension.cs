namespace Wemble.Foundation;

public static class TransformExtension
{
    /// <summary>Returns the object's children, their children and so on. Each object is followed by its own children.</summary>
    /// <param name="into">A list to which the objects are added. Null: a new list.</param>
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

    /// <summary>Destroys some of the object's children.</summary>
    /// <param name="count">How many children to destroy. If negative, all from <paramref name="startIndex"/> on.</param>
    public static SceneObject RemoveChildren(this SceneObject parent, int startIndex, int count)
    {
        // Each destroyed child leaves the list at once, so the next one is at the same index. A negative count never reaches 0.
        while (count != 0 && startIndex < parent.Children.Count)
        {
            parent.Children[startIndex].Destroy();
            count--;
        }
        return parent;
    }
}
