namespace Wemble.Stage;

/// <summary>An element of an Android manifest. The names include their prefix, such as "android:name".</summary>
sealed class ManifestNode(string name)
{
    public string Name { get; } = name;
    public OrderedDictionary<string, string> Attributes { get; } = [];
    public List<ManifestNode> ChildNodes { get; } = [];
    public ManifestNode? ParentNode { get; private set; }

    public void AddNodeAsChild(ManifestNode newNode)
    {
        ChildNodes.Add(newNode);
        newNode.ParentNode = this;
    }

    public void RemoveNode()
    {
        ParentNode?.ChildNodes.Remove(this);
        ParentNode = null;
    }

    /// <returns>The first matching element in the order of the document: this one or one below it. Null if there is none.</returns>
    public ManifestNode? SearchNode(Predicate<ManifestNode> fits) =>
        fits(this) ? this : ChildNodes.Select(child => child.SearchNode(fits)).FirstOrDefault(found => found != null);
}
