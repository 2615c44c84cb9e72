namespace Engine;

/// <summary>Moves everything that is animated once a frame.</summary>
internal sealed class Animations : WorldSystem
{
    internal readonly ActiveList<Director> Directors = new();
    internal readonly ActiveList<ClipPlayer> Players = new();
    internal readonly ActiveList<Animator> Animators = new();

    public override Stage Stage => Stage.Animation;

    public override void Step()
    {
        // Timelines first: what they show lies over what animators do.
        Directors.Each(static director => ((Director)director).Advance());
        Players.Each(static player => ((ClipPlayer)player).Advance());
        Animators.Each(static animator => ((Animator)animator).Advance());
    }
}
