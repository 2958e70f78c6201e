/*
 * Checks how messages are packed into frames and cut out of a byte stream again. Pack puts a
 * 28-byte header before the encoded body; TryCut takes one whole frame off the front of a
 * sequence, or returns false while bytes are missing. Lengths that cannot be right have to raise
 * an exception on either side, since a reader that waited for them would never find the next
 * frame.
 */
using System.Buffers;
using System.Buffers.Binary;

namespace GameTests.Net;

public class FrameCodecTests
{
    [Fact]
    public void Packs_the_header_that_servers_check()
    {
        // The body is 08 07, so the length is 28 + 2 = 30, or 1E. In the fourth word the XOR comes
        // before the sum: 0x31138 ^ 0x1E is 0x31126, and adding the index 3 gives 0x31129.
        byte[] frame = FrameCodec.Pack(MessageID.MSG_HERO_LOCK_REQ, new Msg_Request { data = 7 }, 0x0102030405060708, 0, 3);

        // 201016 is 0x00031138; 0x31138 ^ 30 + 3 is 0x31129.
        Assert.Equal("88888888" + "38110300" + "1E000000" + "29110300" + "0807060504030201" + "00000000" + "0807",
            Convert.ToHexString(frame));
        // The index has no field of its own in the bytes; it comes back as 0x31129 - 0x31126.
        Assert.Equal(3u, FrameHeader.Read(frame).PacketIndex);
    }

    /// <summary>The network cuts where it likes: the same frames come out, in order, whatever the pieces were.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(27)]
    [InlineData(29)]
    [InlineData(4096)]
    public void Finds_frames_wherever_the_stream_was_cut(int pieceLength)
    {
        // The empty texts put the smallest frames at both ends, and the long one spans many pieces
        // even at 4096 bytes. Pieces of 27 and 29 bytes fall just short of a header and just
        // beyond one.
        string[] texts = ["", "a", new string('b', 40_000), "c", ""];
        byte[] stream = [.. texts.SelectMany((text, i) =>
            FrameCodec.Pack(MessageID.MSG_CHAT_MESSAGE_REQ, new ChatMessageReq { Content = text }, 0, 0, (uint)i))];

        var found = new List<string>();
        byte[] waiting = [];
        foreach (byte[] piece in stream.Chunk(pieceLength))
        {
            var received = new ReadOnlySequence<byte>([.. waiting, .. piece]);
            // TryCut moves received past the frame it returns. The loop is needed because one
            // piece can complete several frames, as the first 4096 bytes do.
            while (FrameCodec.TryCut(ref received, out var frame))
                found.Add(MessageCodec.Deserialize<ChatMessageReq>(frame.Body).Content);
            // What is left is the start of an unfinished frame and must go before the next piece.
            waiting = received.ToArray();
        }

        Assert.Equal(texts, found);
        Assert.Empty(waiting);
    }

    [Theory]
    [InlineData(0u)]
    [InlineData(27u)]
    [InlineData(65_536u)]
    [InlineData(0x0001_001Cu)]
    [InlineData(0x8000_0000u)]
    public void Refuses_lengths_after_which_nothing_can_be_read(uint length)
    {
        byte[] frame = FrameCodec.Pack(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq(), 0, 0, 1);
        // The length stands at offset 8. 27 is one less than a header, 0x0001001C would pass for
        // 28 if cut to 16 bits, and 0x80000000 is negative as an int. Returning false would not do
        // here, because the caller would go on waiting.
        BinaryPrimitives.WriteUInt32LittleEndian(frame.AsSpan(8), length);
        Assert.Throws<InvalidDataException>(() =>
        {
            var received = new ReadOnlySequence<byte>(frame);
            FrameCodec.TryCut(ref received, out _);
        });
    }

    [Fact]
    public void A_frame_of_the_greatest_length_passes_and_one_byte_more_does_not()
    {
        // Header 28, tag 1, length 3.
        var fits = new Msg_ExploreKeyReq { key = new string('x', FrameHeader.MaxFrameLength - 32) };
        var received = new ReadOnlySequence<byte>(FrameCodec.Pack(MessageID.MSG_EXPLORE_KEY_REQ, fits, 0, 0, 1));
        Assert.Equal(FrameHeader.MaxFrameLength, received.Length);
        Assert.True(FrameCodec.TryCut(ref received, out _));

        // The length prefix stays at three bytes, so the frame grows by exactly one. The sender
        // gets InvalidOperationException, where a bad length on arrival gives
        // InvalidDataException.
        fits.key += "x";
        Assert.Throws<InvalidOperationException>(() => FrameCodec.Pack(MessageID.MSG_EXPLORE_KEY_REQ, fits, 0, 0, 1));
    }
}
