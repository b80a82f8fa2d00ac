namespace Kestrune;

/// <summary>Where the library's log lines go.</summary>
public interface IKestruneLogger
{
    void Log(string text);
    void Warning(string text);
    void Error(string text);
}
