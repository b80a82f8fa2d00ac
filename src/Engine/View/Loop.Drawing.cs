namespace Engine;

public static partial class Loop
{
    static partial void Draw() => Display.Draw();
    static partial void ResetDrawing() => Display.Reset();
}
