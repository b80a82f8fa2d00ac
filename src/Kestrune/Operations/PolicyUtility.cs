/*
 * Throws for a null or empty value, naming the parameter; whitespace alone passes.
 */
namespace Kestrune;

public static class PolicyUtility
{
    public static void ThrowIfInvalidParameter(string? param, string paramName)
    {
        if (string.IsNullOrEmpty(param)) throw new KestruneInvalidParameterException(paramName + " is IsNullOrEmpty", param);
    }
}
