namespace HotFix.Kestrav;

public delegate void Callback();

public delegate void NoneParamCallBack();

public delegate void IntParamCallBack(int index);

public delegate void OpenAnimation(OpenAnimationEnum openAnimationEnum);

public enum OpenAnimationEnum
{
    Scale = 0,
    Alpha = 1,
}

/// <summary>An item, currency or devil of the object table with an amount: one entry of a reward or a cost.</summary>
public sealed class ObjectItem
{
    public int objectId;
    public double count;
}
