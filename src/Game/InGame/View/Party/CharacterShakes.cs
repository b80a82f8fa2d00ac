namespace Ostra.InGame.View;

static class CharacterShakes
{
    /// <summary>How an enemy's blow shakes what stands for the party. A running shake ends first.</summary>
    public static Tween? ShakeBy(this Node node, CharacterShakeSize size, Tween? running)
    {
        if (size == CharacterShakeSize.None) return running;
        running?.Complete();
        return size == CharacterShakeSize.Large ? node.Shake(.3f, 90, 35) : node.Shake(.3f, 45, 45, snap: true);
    }
}
