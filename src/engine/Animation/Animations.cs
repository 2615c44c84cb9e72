namespace Engine;

/// <summary>Moves everything that is animated once a frame.</summary>
internal sealed class Animations : WorldSystem
{
    internal readonly ActiveList<ClipPlayer> Players = new();
    internal readonly ActiveList<Animator> Animators = new();

    public override Stage Stage => Stage.Animation;

    public override void Step()
    {
        Players.Each(static player => ((ClipPlayer)player).Advance());
        Animators.Each(static animator => ((Animator)animator).Advance());
    }
}
