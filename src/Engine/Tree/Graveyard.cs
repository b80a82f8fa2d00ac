namespace Engine;

/// <summary>Destroyed nodes until the end of the frame, when their hooks run.</summary>
static class Graveyard
{
    static readonly Queue<Node> Waiting = new();

    public static void Add(Node node) => Waiting.Enqueue(node);

    public static void Bury()
    {
        // The end of one node may destroy others; they go in the same frame.
        while (Waiting.TryDequeue(out var node)) node.End();
    }
}
