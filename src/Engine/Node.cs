/*
 * Supplies the path that Log attaches to lines about a node.
 */
namespace Engine;

public sealed partial class Node
{
    public string Path => "";
}
