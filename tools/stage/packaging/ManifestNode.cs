namespace Wemble.Stage;

/// <summary>An element of a phone build's manifest. Names bear their prefix.</summary>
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

    /// <summary>The first in the order of the document.</summary>
    public ManifestNode? SearchNode(Predicate<ManifestNode> fits) =>
        fits(this) ? this : ChildNodes.Select(child => child.SearchNode(fits)).FirstOrDefault(found => found != null);
}
