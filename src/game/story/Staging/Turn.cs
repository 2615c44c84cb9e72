namespace Scripts.GameMap;

/// <summary>Somebody turns to something, and back again when the story is over.</summary>
internal sealed class Turn
{
    private const float Seconds = 0.5f;

    /// <summary>Turning on the spot takes a few steps.</summary>
    private const string TurnAroundClip = "Assets/BuildSource/Clips/walk.anim";

    private readonly PlayedClip steps = new();
    private (Transform Who, Quaternion Rotation)? before;

    /// <summary>Ends when he looks there.</summary>
    public async Task To(SceneObject? who, SceneObject? target)
    {
        var character = who.OrThrow("who turns").Transform;
        var point = target.OrThrow("where to").Transform.Position with { y = character.Position.y };
        var rotation = character.Rotation;
        steps.PlayOnce(Staging.MixerOf(who), World.Current.Assets.Get<AnimationClip>(TurnAroundClip), 0).Forget();
        if (!(point - character.Position).IsNear(default))
            await character.TurnTo(point, Seconds);
        before = (character, rotation);
    }

    public void BackToDefaultAnimation() => steps.BackToDefaultAnimation();

    /// <summary>Once for each turn; ends when he looks the way he did before.</summary>
    public async Task Back()
    {
        var undone = before;
        before = null;
        if (undone is var (character, rotation) && !character.Owner.IsGone())
            await character.RotateTo(rotation, Seconds);
    }
}
