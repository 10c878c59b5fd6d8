using System.Security;
using System.Text;
using System.Xml;

namespace Wemble.Stage;

/// <summary>Reads and writes the elements and attributes of a manifest. Texts and comments get lost.</summary>
static class AndroidManifestParser
{
    public static ManifestNode ParseAndroidManifest(string filePath)
    {
        using var reader = XmlReader.Create(filePath);
        var document = new XmlDocument();
        try { document.Load(reader); }
        catch (XmlException e) { throw new FormatException($"{filePath} is no manifest: {e.Message}"); }
        return ParseNode(document.DocumentElement!);
    }

    static ManifestNode ParseNode(XmlElement element)
    {
        var node = new ManifestNode(element.Name);
        foreach (XmlAttribute attribute in element.Attributes) node.Attributes[attribute.Name] = attribute.Value;
        foreach (var child in element.ChildNodes.OfType<XmlElement>()) node.AddNodeAsChild(ParseNode(child));
        return node;
    }

    public static string RegenerateAndroidManifest(ManifestNode root)
    {
        var text = new StringBuilder();
        GenerateNode(root, text, indent: "");
        return text.ToString();
    }

    static void GenerateNode(ManifestNode node, StringBuilder text, string indent)
    {
        string attributes = string.Concat(
            node.Attributes.Select(attribute => $" {attribute.Key}=\"{SecurityElement.Escape(attribute.Value)}\""));
        text.Append(indent + "<" + node.Name + attributes).AppendLine(node.ChildNodes.Count == 0 ? "/>" : ">");
        if (node.ChildNodes.Count == 0) return;
        foreach (var child in node.ChildNodes) GenerateNode(child, text, indent + "  ");
        text.AppendLine(indent + "</" + node.Name + ">");
    }
}
