namespace Preview;

/// <summary>A demo for a player who has just logged in.</summary>
public abstract class PlayerDemo : Demo;
