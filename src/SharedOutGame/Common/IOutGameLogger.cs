namespace SharedOutGame.Common;

/// <summary>Where the shared libraries write what they do.</summary>
public interface IOutGameLogger
{
    void Info(string text);
    void Warning(string text);
}
