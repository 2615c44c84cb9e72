/*
 * Reads and writes an animator's parameters by name and keeps no copy of a value, so a getter
 * tells what the animator holds now. Forward and Turn go through SetDampedFloat, the others are
 * set at once; after one write a damped value can therefore still differ from what was asked for.
 */
namespace K7.BattleGUI;

/// <summary>What bodies that walk by themselves tell their animator.</summary>
public sealed class Parameters(Animator animator)
{
    private const float DampingSeconds = 0.3f;

    public float GroundDistance { get => animator.GetFloat(Keys.GroundDistance); set => SetFloat(Keys.GroundDistance, value); }
    public float JumpLeg { get => animator.GetFloat(Keys.JumpLeg); set => SetFloat(Keys.JumpLeg, value); }
    public bool OnGround { get => animator.GetBool(Keys.OnGround); set => animator.SetBool(Keys.OnGround, value); }
    public bool OnLink { get => animator.GetBool(Keys.OnLink); set => animator.SetBool(Keys.OnLink, value); }

    /// <summary>Set each frame, it comes near the value gradually.</summary>
    public float Forward { get => animator.GetFloat(Keys.Forward); set => SetDampedFloat(Keys.Forward, value); }

    /// <inheritdoc cref="Forward"/>
    public float Turn { get => animator.GetFloat(Keys.Turn); set => SetDampedFloat(Keys.Turn, value); }

    public void SetFloat(string key, float value) => animator.SetFloat(key, value);
    public void SetDampedFloat(string key, float value) => animator.SetFloat(key, value, DampingSeconds);

    public static class Keys
    {
        /// <summary>
        /// Each text has to match a parameter's name in the animator's controller, letter for
        /// letter.
        /// </summary>
        public const string
            GroundDistance = "GroundDistance", JumpLeg = "JumpLeg", OnGround = "OnGround", Forward = "Forward", Turn = "Turn",
            OnLink = "OnLink", IsTimelinePlaying = "IsTimelinePlaying";
    }
}
