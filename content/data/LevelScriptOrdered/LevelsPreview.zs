{
	"scripts":{
		{
			"type":"LevelScriptOrdered",
			"order":"1",
			"world":"TestLevels",
			"id":"1",
			"name":"TovasTest",
			"stars":{ "type":"LevelStars", "1":"1000", "2":"5000", "3":"10000" },
			"colorSettings":{ "type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"5" }
		},
		{
			"type":"LevelScriptOrdered", "order":"1", "world":"Pearl Isles", "id":"isles1", "name":"The Shallows", "local":"1",
			"localizationKey":"Shallows",
			"stars":{"type":"LevelStars", "1":"100", "2":"170", "3":"240"},
			"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"}
		},
		{
			"type":"LevelScriptOrdered", "order":"2", "world":"Pearl Isles", "id":"isles2", "name":"Jelly Bay", "local":"1",
			"stars":{"type":"LevelStars", "1":"200", "2":"380", "3":"520"},
			"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"}
		},
		{
			"type":"LevelScriptOrdered", "order":"3", "world":"Pearl Isles", "id":"isles3", "name":"Pearl Divers", "local":"1",
			"stars":{"type":"LevelStars", "1":"150", "2":"300", "3":"450"},
			"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"}
		},
		{
			"type":"LevelScriptOrdered", "order":"4", "world":"Pearl Isles", "id":"isles4", "name":"The Current", "local":"1",
			"stars":{"type":"LevelStars", "1":"60", "2":"120", "3":"180"},
			"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"}
		},
		{
			"type":"LevelScriptOrdered", "order":"5", "world":"Pearl Isles", "id":"isles5", "name":"Urchin Reef", "local":"1",
			"stars":{"type":"LevelStars", "1":"150", "2":"350", "3":"550"},
			"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"}
		},
		{
			"type":"LevelScriptOrdered", "order":"6", "world":"Pearl Isles", "id":"isles6", "name":"Jumping Cove", "local":"1",
			"stars":{"type":"LevelStars", "1":"250", "2":"420", "3":"560"},
			"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"}
		},
		{
			"type":"LevelScriptOrdered", "order":"7", "world":"Pearl Isles", "id":"isles7", "name":"Shifting Sands", "local":"1",
			"stars":{"type":"LevelStars", "1":"150", "2":"300", "3":"450"},
			"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"}
		},
		{
			"type":"LevelScriptOrdered", "order":"8", "world":"Pearl Isles", "id":"isles8", "name":"Anchor Chain", "local":"1",
			"stars":{"type":"LevelStars", "1":"60", "2":"110", "3":"160"},
			"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"}
		},
		{
			"type":"LevelScriptOrdered", "order":"9", "world":"Pearl Isles", "id":"isles9", "name":"Last Drop", "local":"1",
			"stars":{"type":"LevelStars", "1":"15", "2":"25", "3":"40"},
			"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"}
		}
	}
}
