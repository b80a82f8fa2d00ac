using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The leader of the player's team, on the player's current spot.</summary>
public sealed class MapCharacterView : Component
{
    const float FadeInSeconds = 1;

    Place _characterTransform = null!, _figure = null!;
    Node _effect = null!;
    SDCharacterView? _character;
    int _uniqId;

    protected override void OnCreate()
    {
        MapCameraHolder.ForwardDrags(this);
        // The costume can change meanwhile, as the courier's own page can be open over the map.
        CharacterDetailStore.Instance.OnAnotherCostumeState.Where(change => change.UniqId == _uniqId && _character.IsAlive()).Subscribe(_ =>
        {
            Rebuild(_uniqId);
            _character?.UpdateAlpha(1);
        }).AddTo(this);
    }

    /// <summary>Shows the leader, and waits until it is visible. After a first clear it fades in with an effect.</summary>
    public async Task ShowMapCharacter(MapNode node, int uniqId, Vector3 position)
    {
        Rebuild(uniqId);
        _characterTransform.LocalPosition = position;
        _effect.Active = node.Appearance == NodeEffect.FirstClear;
        if (!_effect.Active)
        {
            _character?.UpdateAlpha(1);
            return;
        }
        PlayCharacterPutAnime();
        await Tween.Value(0f, 1f, FadeInSeconds, alpha => _character?.UpdateAlpha(alpha)).Of(Node).Wait(Node.Life);
    }

    public void PlayCharacterTapAnime() => _character?.PlayTapAsObservable();
    public void PlayCharacterPutAnime() => _character?.PlayPutAsObservable();

    void Rebuild(int uniqId)
    {
        _uniqId = uniqId;
        if (_character.IsAlive()) _character!.Node.Destroy();
        _character = ResourceLoader.LoadSdCostumeTemplate(uniqId)?.Create(_figure.Node).Get<SDCharacterView>();
        _character?.InitializePlayerCharacterAnimationForMap();
        _character?.UpdateAlpha(0);
    }
}
