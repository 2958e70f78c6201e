namespace HotFix.Kestrav;

/// <summary>The page of a tab of the mall, which has pages of its own.</summary>
internal interface IMallPage
{
    /// <summary>Turns to one of them; a number without a page changes nothing.</summary>
    void OnJump(int subTab);
}
