namespace Engine;

/// <summary>Keeps destroyed nodes until their hooks run: at the end of the frame, or when a scene ends.</summary>
static class DestroyQueue
{
    static readonly Queue<Node> Waiting = new();

    public static void Add(Node node) => Waiting.Enqueue(node);

    public static void Flush()
    {
        // Hooks may destroy further nodes. These end in the same frame.
        while (Waiting.TryDequeue(out var node)) node.End();
    }
}
