namespace WQZ.Utility;

/// <summary>
/// A node of a tree of objects. Searches start at the node and are depth-first. A negative depth means no limit.
/// </summary>
public sealed class TreeNode<T>(T data, TreeNode<T>? parent)
    where T : class
{
    public TreeNode<T>? Parent = parent;

    public List<TreeNode<T>> Children { get; } = [];

    public T Data { get; } = data;

    public void Add(T data) => Children.Add(new TreeNode<T>(data, this));

    public bool RemoveChild(TreeNode<T> node) => Children.Remove(node);

    /// <summary>Detaches the first node that holds the object, with all its descendants. The root can't be detached.</summary>
    public bool Remove(T data)
    {
        if (!ReferenceEquals(Data, data))
            return Children.Exists(child => child.Remove(data));

        Parent?.RemoveChild(this);
        return Parent is not null;
    }

    public TreeNode<T>? GetNode(T data, int depth = -1) => FindNode(held => ReferenceEquals(held, data), depth);

    public TreeNode<T>? FindNode(Predicate<T> match, int depth = -1)
    {
        if (match(Data))
            return this;

        if (depth == 0)
            return null;

        foreach (var child in Children)
        {
            if (child.FindNode(match, depth - 1) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>Runs an action for the node and its descendants. The action also gets the remaining depth.</summary>
    public void ForEach(Action<T, int> action, int depth = -1)
    {
        action(Data, depth);
        if (depth == 0)
            return;

        foreach (var child in Children)
            child.ForEach(action, depth - 1);
    }
}
