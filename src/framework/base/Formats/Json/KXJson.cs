/*
 * Binds the array pool creator and the default JSON service, then registers the pools' warm-up
 * with the boot loader. Link stops early when Linked returns true.
 */
namespace KXFrameWork.Common;

/// <summary>JSON, and with it the platform's array pools.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class KXJson : AbsDynamicLinkLibraryAutoBootable<KXJson>
{
    public static void Link()
    {
        if (Linked("KXJson", Link))
            return;
        Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
        Solo<IKXDefaultJson, KXDefaultJson>.Bind();
        OrderedManualBootLoader.Add(
            typeof(KXArrayPoolWarmUpCtrl), 127, nameof(KXArrayPoolWarmUpCtrl),
            KXArrayPoolWarmUpCtrl.Enable_Do, KXArrayPoolWarmUpCtrl.Do);
    }
}
