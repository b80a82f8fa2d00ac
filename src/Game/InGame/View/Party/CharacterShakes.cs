namespace Ostra.InGame.View;

static class CharacterShakes
{
    /// <summary>Shakes a part of the party's interface after an enemy's blow. A shake that is still running ends first.</summary>
    public static Tween? ShakeBy(this Node node, CharacterShakeSize size, Tween? running)
    {
        if (size == CharacterShakeSize.None) return running;
        running?.Complete();
        return size == CharacterShakeSize.Large ? node.Shake(.3f, 90, 35) : node.Shake(.3f, 45, 45, snap: true);
    }
}
