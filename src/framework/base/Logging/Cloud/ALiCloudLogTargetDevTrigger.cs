namespace KXFrameWork.Common;

/// <summary>For trying out what happens when the cloud log fails.</summary>
public static class ALiCloudLogTargetDevTrigger
{
    public static bool EnumPutLogException { get; set; }
}
