namespace MLib;

/// <summary>As <see cref="NextPushHelper"/>, but a push that brings no newer version than they came at wakes nobody.</summary>
public sealed class NextPushHelper0(object syncObj, Func<int> versionGetter) : NextPushHelper(syncObj, versionGetter)
{
    private protected override bool Concerns(int since, int version) => since < version;
}
